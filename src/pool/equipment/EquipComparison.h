#pragma once

#include <array>
#include <cstdint>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"
#include "pool/core/PoolEdits.h"
#include "pool/equipment/WarehouseQueries.h"

namespace game {

// The lowest compare value worn of a category: [0] of all, then of each special kind. -1: none is
// worn.
struct Equip_CompareValuesSP {
    std::array<int64_t, 6> valuelist{-1, -1, -1, -1, -1, -1};
};

// The weakest buildings worn, by category: what a better one has to beat.
class Equip_CompareValuesAll {
public:
    enum {
        EQUIP_COMPARE_BASE_TYPE_NONE,
        EQUIP_COMPARE_BASE_TYPE_FARM,
        EQUIP_COMPARE_BASE_TYPE_INDU,
        EQUIP_COMPARE_BASE_TYPE_COMM
    };
    enum {
        EQUIP_COMPARE_SP_TYPE_NONE,
        EQUIP_COMPARE_SP_TYPE_GDP,
        EQUIP_COMPARE_SP_TYPE_OFF,
        EQUIP_COMPARE_SP_TYPE_DEF,
        EQUIP_COMPARE_SP_TYPE_SAT,
        EQUIP_COMPARE_SP_TYPE_MEN
    };

    bool isEmpty = true;  // nobody has been looked at
    std::array<Equip_CompareValuesSP, 4> valuesplist;

    // Counts a building that somebody wears.
    void countWorn(const data::SD_Equip& equip);
    // Takes over what is lower in the other.
    void SetMin(const Equip_CompareValuesAll& chksrc);
    // Such a building is better than something worn, and a player of that level can use it.
    bool CheckUpperByData(const data::SD_Equip& detailData, int check_playerlevel) const;
    bool CheckUpper(int32_t equip_data_id, int check_playerlevel) const;  // false without a row
};

// Whether the player has better buildings than those that characters wear. The place for landmarks
// stays out of it.
class EquipComparison : public virtual PoolCore {
public:
    // What she could wear there: the present one, and those that nobody wears and that the player's
    // level allows. Nothing for a character that the player doesn't have.
    std::vector<data_EquipBuildingData> getAvailableEquipBuildingDataList(
        const std::string& agentId, int32_t slotId) const;

    // The best one that nobody wears, or an empty text: one that raises the same values as the
    // present one and its main value by more.
    std::string getHaveMostHighQualityBuildingId(const std::string& agentId, int32_t slotId) const;
    std::string getHaveMostHighQualityBuildingIdForFreeSlot() const;
    // There is a better one for that place, for some place of hers that isn't empty, or for
    // anybody.
    bool isHaveHighQualityBuilding(const std::string& agentId, int32_t slotId) const;
    bool isHaveHighQualityBuilding(const std::string& agentId) const;
    bool isHaveHighQualityBuildingOrJewel() const;

    // Changes the pool alone. Who then has the server do the same takes it back if that fails.
    [[nodiscard]] PoolEdits autoEquipBuilding(const std::string& agentId);
    void setEquipBuilding(const std::string& agentId, const std::string& equipId, int32_t slotId,
                          PoolEdits& edits);
};

}  // namespace game
