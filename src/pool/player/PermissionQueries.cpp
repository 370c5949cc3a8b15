/*
 * Answers what is open to the player, either by comparing the level with the first rule of a
 * permission row or by looking for a nonzero event ID in the pooled reply.
 */
#include "pool/player/PermissionQueries.h"

#include "records/master/MasterData.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/RaidRecords.h"

namespace game {
namespace {

const data::SD_Permission_rule* ruleOf(const data::SD_Permission* permission) {
    return permission && !permission->rule.empty() ? &permission->rule[0] : nullptr;
}

}  // namespace

int32_t PermissionQueries::getPermission(const std::string& id) const {
    const auto* rule = ruleOf(masterRow<&data::SD_root::permission>(id));
    return rule ? rule->pclvl : 0;
}

bool PermissionQueries::isOpen(const std::string& id) const {
    const auto* rule = ruleOf(masterRow<&data::SD_root::permission>(id));
    // The required level itself is enough: with pclvl 10, level 10 opens it and level 9 doesn't.
    return rule && player().level >= rule->pclvl;
}

bool PermissionQueries::isFestivalOpen() const {
    const auto& events = getPoolResult().openevents;
    return events && events->thanks.ID != 0;
}

bool PermissionQueries::isRaidOpen() const {
    const auto& events = getPoolResult().openevents;
    return !isFestivalOpen() && events && events->raid.ID != 0;
}

}  // namespace game
