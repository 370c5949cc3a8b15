#pragma once

#include <cstdint>

#include "pool/characters/FormationSlots.h"
#include "pool/core/PoolCore.h"
#include "pool/equipment/EquipComparison.h"
#include "pool/shop/ShopQueries.h"

namespace game {

// The badges and warnings that tell where something waits for the player. During the tutorial most
// of them are off.
class MarkerQueries : public virtual PoolCore {
public:
    bool getMarkerFlagByMarkerListID(int32_t id) const;  // one that the server has switched on

    // --- home and the footer ---
    bool isHomeMarker() const;  // any of these:
    bool isPresentMarker() const;
    bool isGachaMarker() const;
    bool isPvpMarker() const;
    bool isShopMarker() const;
    bool isMissionMarker() const;
    bool isNoticeMarker() const;
    bool isRaidMarker() const;
    bool isFestivalMarker() const;
    bool isGuildMarker() const;
    bool isGvgMarker() const { return false; }
    bool isMarkerShopTabButton(SHOP_CATEGORY category) const;
    bool isBossChallenge() const;  // the boss of the present stage is still to be beaten

    // --- growing stronger ---
    bool isActiveIkuseiItemMarker() const;      // pieces or jewels can be put together
    bool isActiveIkuseiVessamorMarker() const;  // characters can be trained or awakened
    bool CheckUpEquipHave() const;              // something better to wear lies in the warehouse
    bool isAvailableHensei(
        HENSEI_TYPE type) const;  // the team has room, and there is who could join

    // --- raids: what waits in them ---
    bool RaidMarkerNojoin() const;
    bool RaidMarkerJoined() const;
    bool RaidMarkerFinished() const;
    bool RaidMarkerFormation() const;

    // --- warnings ---
    bool isHomeClaftWarning() const;  // many buildings that are of no use but as material
    bool isHomeDailyMissionWarning() const;
    bool isSoukoEquipFull() const;
    Equip_CompareValuesAll getEquipTotalPowerMin() const;  // the weakest buildings that teams wear
    // Buildings in the warehouse that are no better than those; all of them if there is nothing to
    // compare with.
    int32_t getEquipUpperItemCount(const Equip_CompareValuesAll* minima) const;

    uint32_t getLastInfoTime() const;  // of the latest notice

private:
    bool hasSortiesLeft(int32_t myState) const;  // in raids that she has, or has not, joined
};

}  // namespace game
