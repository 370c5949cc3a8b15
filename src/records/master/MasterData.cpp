/*
 * Compiles the type description of SD_root that other sources link to.
 */
#include "records/master/MasterData.h"

template const engine::records::RecordType& engine::records::recordType<game::data::SD_root>();
