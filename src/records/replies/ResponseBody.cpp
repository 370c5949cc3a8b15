/*
 * Builds the one shared description of `responsebody`. The includes have to stay, because
 * `ResponseBody.h` only forward-declares the records and the instantiation below needs their full
 * definitions.
 */
#include "records/replies/ResponseBody.h"

#include "records/replies/BattleRecords.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/GuildRecords.h"
#include "records/replies/GvgRecords.h"
#include "records/replies/ItemRecords.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/PvpRecords.h"
#include "records/replies/QuestRecords.h"
#include "records/replies/RaidRecords.h"
#include "records/replies/RewardRecords.h"
#include "records/replies/ShopRecords.h"

template const engine::records::RecordType& engine::records::recordType<game::data::responsebody>();
