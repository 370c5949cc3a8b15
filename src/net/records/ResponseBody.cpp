/*
 * Instantiates the record description of the whole reply body in one place, after the headers of
 * battles, guilds, shops and its other parts have been included.
 */
#include "net/records/ResponseBody.h"

#include "net/records/BattleRecords.h"
#include "net/records/CharacterRecords.h"
#include "net/records/GuildRecords.h"
#include "net/records/GvgRecords.h"
#include "net/records/ItemRecords.h"
#include "net/records/PlayerRecords.h"
#include "net/records/PvpRecords.h"
#include "net/records/QuestRecords.h"
#include "net/records/RaidRecords.h"
#include "net/records/RewardRecords.h"
#include "net/records/ShopRecords.h"

template const engine::records::RecordType& engine::records::recordType<game::data::responsebody>();
