#pragma once

#include <cstdint>
#include <string>

#include "pool/core/PoolCore.h"

namespace game {

// Which parts of the game are open: by the player's level, and by the events that are on.
class PermissionQueries : public virtual PoolCore {
public:
    // --- the player's level is high enough ---
    bool isPvpJoinLevel() const { return isOpen("pvp"); }
    bool isRaidBattleJoinLevel() const { return isOpen("raid"); }
    bool isFestivalJoinLevel() const { return isOpen("festival"); }
    bool isGuildJoinLevel() const { return isOpen("gvg"); }
    bool isWorldLiveJoinLevel() const { return false; }

    // --- that level; 0 when there is no such rule ---
    int32_t getPermission_PVP() const { return getPermission("pvp"); }
    int32_t getPermission_RAID() const { return getPermission("raid"); }
    int32_t getPermission_FESTIVAL() const { return getPermission("festival"); }
    int32_t getPermission_GVG() const { return getPermission("gvg"); }
    int32_t getPermission_GROUP() const { return getPermission("gvg"); }

    // By the id of any rule: "jewel", "team/pos3"...
    int32_t getPermission(const std::string& id) const;
    bool isOpen(const std::string& id) const;  // never without a rule

    // --- events ---
    bool isFestivalOpen() const;
    bool isRaidOpen() const;  // a festival goes first
    bool isEventOpen() const { return false; }
};

}  // namespace game
