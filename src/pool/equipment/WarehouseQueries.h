#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "pool/characters/StatusBonuses.h"
#include "pool/core/PoolCore.h"

namespace game {
namespace data {
struct SD_Equip;
}

// A building, as screens show it.
struct data_EquipBuildingData {
    std::string buildingId;  // empty for one that nobody owns
    int32_t dataId = 0;
    std::string buildingName;
    std::string graId;  // of its icon
    int32_t level = 0;  // the player level that it takes
    int64_t totalPower = 0;
    StatusBonuses listUpStatus;
};

// One of the nine places for buildings that a character has.
struct data_SlotEquipedBuildingData {
    int32_t slotId = 0;
    std::string buildingId = "-1";  // that of an empty place
};

// What the warehouse holds, and the buildings that characters wear. Lists keep the pool's order
// unless they say another.
class WarehouseQueries : public virtual PoolCore {
public:
    static constexpr int EQUIP_SLOT_MAX_NUM = 9;
    static constexpr int LANDMARK_EQUIP_SLOT_ID = 4;

    using Equips = std::vector<std::shared_ptr<data::equiprec>>;
    using Items = std::vector<std::shared_ptr<data::itemrec>>;

    // --- buildings ---
    const Equips& getEquipsAll() const;  // worn or not
    Equips getSoukoEquipAll() const;     // those that nobody wears, the best first
    int getSoukoEquipCount() const;
    int getSoukoEquipItemMaxCount() const;
    bool CheckEquipFullWarning() const;                  // there is room for 5 more at most
    static bool isInSouko(const data::equiprec& equip);  // nobody wears it

    // --- other things in stock ---
    Items getSoukoItemAll() const;
    Items getSoukoSetPartsAll() const;  // pieces of buildings
    // With equipedId, that one is listed even when none is left.
    Items getSoukoJewelAll(int32_t equipedId = 0) const;
    const std::shared_ptr<data::itemrec>& getItemData(int32_t itemId) const;  // or null
    std::size_t getStockFingerprint() const;  // another one with more or less of any item

    // --- pieces of buildings ---
    // The pieces of some building are all there.
    bool isHaveAvailableCombineBuildingParts() const;
    // The material that so many of them give when they are sold.
    int64_t getExtractMaterialsByItemPartsSell(int32_t itemId, int32_t num) const;
    // The item ids of those in stock that are of these rarities and ranks; an empty list means any.
    std::vector<std::string> ChooseFilterEquipPartsIdList(
        const std::vector<int32_t>& rarityFilter, const std::vector<int32_t>& rankFilter) const;

    // --- what a building is; nothing without master data on it ---
    const data::SD_Equip* getSDEquipData(int32_t dataId) const;
    const data::SD_Equip* getSDEquipDataOfBuilding(const std::string& buildingId) const;
    std::optional<data_EquipBuildingData> getEquipBuildingData(const std::string& buildingId) const;
    std::optional<data_EquipBuildingData> getEquipBuildingDataByItemID(int32_t itemId) const;
    // By how much such a building raises each value of who wears it.
    static StatusBonuses getEquipParamList(const data::SD_Equip& sdequip);
    static int64_t getEquipTotalPower(const StatusBonuses& statuses) { return statuses.sum(); }

    // --- what characters wear; nothing for one that the player doesn't have ---
    const std::vector<std::string>& getAgentEquipedIds(const std::string& agentId) const;
    static const std::vector<std::string>& getAgentEquipedIds(const data::agentrec& agent);
    std::array<data_SlotEquipedBuildingData, EQUIP_SLOT_MAX_NUM> getSlotEquipedBuildingDataList(
        const std::string& agentId) const;
    // Nothing for an empty place.
    std::optional<data_SlotEquipedBuildingData> getSlotEquipedBuildingData(
        const std::string& agentId, int32_t slotId) const;
    bool isExistEmptyEquipSlot(const std::string& agentId) const;
    bool isHaveAvailableEquipBuilding() const;  // that nobody wears, and the player's level allows
};

}  // namespace game
