/*
 * Answers questions about stocked items and buildings by joining the player's pooled records with
 * master data rows. Buildings that nobody wears are gathered in Souko, which the list, the count,
 * the room warning and the level check read through derived<Souko>(). Stocked items go through
 * itemsOf, where the item type and a predicate decide. Master rows can be absent, so lookups give
 * null, and their callers turn that into nullopt, 0 or a left-out entry. Nothing here changes the
 * pool.
 */
#include "pool/equipment/WarehouseQueries.h"

#include <tuple>

#include "pool/core/SortByKey.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"

namespace game {
namespace {

// The unworn buildings that have a master row, sorted by rarity and then total_power, both from
// high to low, and last by ID from low to high. The filter on the master row has to stay, because
// the sort dereferences that row for every entry.
struct Souko : WarehouseQueries::Equips {
    explicit Souko(const DataPoolManager& pool) {
        for (const auto& equip : pool.getEquipsAll()) {
            if (pool.isInSouko(*equip) && pool.getSDEquipData(equip->data_id)) push_back(equip);
        }
        // Negated keys turn the ascending order into a descending one: rarity 5 with power 80
        // gives (-5, -80) and comes before rarity 4 with power 900, which gives (-4, -900).
        // Widening to int64_t first keeps the negation of the lowest int32_t from overflowing.
        sortByKey(*this, [&](const auto& equip) {
            const data::SD_Equip& row = *pool.getSDEquipData(equip->data_id);
            return std::tuple(-int64_t{row.rarity}, -int64_t{row.total_power}, row.ID);
        });
    }
};

// The type comes from master data by the item's numeric id, while isMeant sees the pooled record
// and judges its amount. Pointers are copied, not records, so a caller who changes an item changes
// the pool's.
WarehouseQueries::Items itemsOf(const DataPoolManager& pool, PlayerQueries::ITEMTYPE type,
                                auto isMeant) {
    WarehouseQueries::Items items;
    for (const auto& item : pool.pooled(&data::responsebody::items)) {
        if (pool.getSDItemDataTypeByID(toNumber(item->item_id)) == type && isMeant(*item)) {
            items.push_back(item);
        }
    }
    return items;
}

std::optional<data_EquipBuildingData> describe(const std::string& buildingId,
                                               const data::SD_Equip* row) {
    if (!row) return std::nullopt;
    // The total power below is the sum of these bonuses, not the row's total_power by which Souko
    // sorts, so the two may differ.
    StatusBonuses bonuses = WarehouseQueries::getEquipParamList(*row);
    return data_EquipBuildingData{
        .buildingId = buildingId,
        .dataId = row->ID,
        .buildingName = row->name,
        .graId = row->icon_asset_id,
        .level = row->equip_rank,
        .totalPower = WarehouseQueries::getEquipTotalPower(bonuses),
        .listUpStatus = bonuses,
    };
}

}  // namespace

// --- buildings ---

const WarehouseQueries::Equips& WarehouseQueries::getEquipsAll() const {
    return pooled(&data::responsebody::equips);
}

WarehouseQueries::Equips WarehouseQueries::getSoukoEquipAll() const {
    return derived<Souko>();
}

int WarehouseQueries::getSoukoEquipCount() const {
    return static_cast<int>(derived<Souko>().size());
}

int WarehouseQueries::getSoukoEquipItemMaxCount() const {
    // The room depends on the player's VIP level. A level without a row gives 0, and then
    // CheckEquipFullWarning is true whatever is in stock.
    const data::SD_Vipflag* vip = all().getSDVipFlagData(all().getPlayerVipLevel());
    return vip ? vip->can_equip_has : 0;
}

bool WarehouseQueries::CheckEquipFullWarning() const {
    // With room for 100, 94 buildings leave 6 and give false, while 95 leave 5 and give true. An
    // overfull warehouse leaves a negative number, which is true as well.
    return int64_t{getSoukoEquipItemMaxCount()} - getSoukoEquipCount() < 6;
}

bool WarehouseQueries::isInSouko(const data::equiprec& equip) {
    return valueAt(equip.attach_to, 0).empty();
}

// --- other things in stock ---

WarehouseQueries::Items WarehouseQueries::getSoukoItemAll() const {
    return itemsOf(all(), PlayerQueries::ITEMTYPE_ITEM,
                   [](const auto& item) { return item.num > 0; });
}

WarehouseQueries::Items WarehouseQueries::getSoukoSetPartsAll() const {
    return itemsOf(all(), PlayerQueries::ITEMTYPE_EQUIP_PIECE,
                   [](const auto& item) { return item.num != 0; });
}

WarehouseQueries::Items WarehouseQueries::getSoukoJewelAll(int32_t equipedId) const {
    return itemsOf(all(), PlayerQueries::ITEMTYPE_JEWEL, [&](const auto& item) {
        // A jewel with none left passes by its id, but it still needs a record in the pool, since
        // itemsOf can't list what isn't there.
        return item.num > 0 || toNumber(item.item_id) == equipedId;
    });
}

const std::shared_ptr<data::itemrec>& WarehouseQueries::getItemData(int32_t itemId) const {
    return pooledRecord<&data::responsebody::items>(std::to_string(itemId));
}

std::size_t WarehouseQueries::getStockFingerprint() const {
    // The sum doesn't depend on the order of the items, and a record with num 0 adds nothing.
    // Unsigned arithmetic may wrap, which doesn't matter for a comparison. std::hash promises
    // equal results only within one run of the program, so the value is not one to save.
    std::size_t all = 0;
    for (const auto& item : pooled(&data::responsebody::items))
        all += std::hash<std::string>()(item->item_id) * static_cast<std::size_t>(item->num);
    return all;
}

// --- pieces of buildings ---

bool WarehouseQueries::isHaveAvailableCombineBuildingParts() const {
    return std::ranges::any_of(getSoukoSetPartsAll(), [&](const auto& piece) {
        const data::SD_Item* row = all().getSDItemData(piece->item_id);
        // Without piece_num > 0, an item that asks for no pieces would count as complete. With
        // piece_num 30, 29 pieces give false and 30 give true.
        return row && row->piece_num > 0 && piece->num >= row->piece_num;
    });
}

int64_t WarehouseQueries::getExtractMaterialsByItemPartsSell(int32_t itemId, int32_t num) const {
    const data::SD_Item* row = all().getSDItemData(itemId);
    // Widened before the product: 100000 pieces at 50000 each make 5000000000, more than an
    // int32_t holds.
    return row ? int64_t{num} * row->craft_material : 0;
}

std::vector<std::string> WarehouseQueries::ChooseFilterEquipPartsIdList(
    const std::vector<int32_t>& rarityFilter, const std::vector<int32_t>& rankFilter) const {
    auto passes = [](const std::vector<int32_t>& filter, int32_t value) {
        return filter.empty() || std::ranges::count(filter, value) > 0;
    };
    std::vector<std::string> ids;
    for (const auto& piece : getSoukoSetPartsAll()) {
        const data::SD_Item* row = all().getSDItemData(piece->item_id);
        // Both filters have to pass: rarities {4, 5} with no ranks keep a piece of rarity 4 at any
        // rank and drop one of rarity 3.
        if (row && passes(rarityFilter, row->rarity) && passes(rankFilter, row->equip_rank)) {
            ids.push_back(piece->item_id);
        }
    }
    return ids;
}

// --- what a building is ---

const data::SD_Equip* WarehouseQueries::getSDEquipData(int32_t dataId) const {
    return masterRow<&data::SD_root::equip>(dataId);
}

const data::SD_Equip* WarehouseQueries::getSDEquipDataOfBuilding(
    const std::string& buildingId) const {
    const auto& equip = pooledRecord<&data::responsebody::equips>(buildingId);
    return equip ? getSDEquipData(equip->data_id) : nullptr;
}

std::optional<data_EquipBuildingData> WarehouseQueries::getEquipBuildingData(
    const std::string& buildingId) const {
    return describe(buildingId, getSDEquipDataOfBuilding(buildingId));
}

std::optional<data_EquipBuildingData> WarehouseQueries::getEquipBuildingDataByItemID(
    int32_t itemId) const {
    // The number is looked up as the master id of a building, not as an item in stock.
    return describe("", getSDEquipData(itemId));
}

StatusBonuses WarehouseQueries::getEquipParamList(const data::SD_Equip& sdequip) {
    StatusBonuses bonuses;
    bonuses.of(AGR) = sdequip.pmin_farm;
    bonuses.of(IND) = sdequip.pmin_indu;
    bonuses.of(COM) = sdequip.pmin_comm;
    bonuses.of(GDP) = sdequip.pmin_gdp;
    bonuses.of(SAT) = sdequip.imin_sat;
    bonuses.of(MEN) = sdequip.imin_men;
    bonuses.of(OFF) = sdequip.imin_off;
    bonuses.of(DEF) = sdequip.imin_def;
    return bonuses;
}

// --- what characters wear ---

const std::vector<std::string>& WarehouseQueries::getAgentEquipedIds(
    const std::string& agentId) const {
    // Static because a reference to it is returned and has to outlive the call.
    static const std::vector<std::string> none;
    const auto& agent = all().getAgentrecData(agentId);
    return agent ? getAgentEquipedIds(*agent) : none;
}

const std::vector<std::string>& WarehouseQueries::getAgentEquipedIds(const data::agentrec& agent) {
    return agent.equip_ids;
}

std::array<data_SlotEquipedBuildingData, WarehouseQueries::EQUIP_SLOT_MAX_NUM>
WarehouseQueries::getSlotEquipedBuildingDataList(const std::string& agentId) const {
    const std::vector<std::string>& worn = getAgentEquipedIds(agentId);
    std::array<data_SlotEquipedBuildingData, EQUIP_SLOT_MAX_NUM> slots;
    // A place without an id keeps the default "-1": {"a", "", "b"} gives "a", "-1", "b" and then
    // "-1" for places 3 to 8. The worn list may be shorter than nine, so this counts on valueAt
    // for indexes past its end.
    for (int32_t i = 0; i < EQUIP_SLOT_MAX_NUM; ++i) {
        slots[i].slotId = i;
        if (const std::string& id = valueAt(worn, i); !id.empty()) slots[i].buildingId = id;
    }
    return slots;
}

std::optional<data_SlotEquipedBuildingData> WarehouseQueries::getSlotEquipedBuildingData(
    const std::string& agentId, int32_t slotId) const {
    const std::string& id = valueAt(getAgentEquipedIds(agentId), slotId);
    if (id.empty()) return std::nullopt;
    return data_SlotEquipedBuildingData{slotId, id};
}

bool WarehouseQueries::isExistEmptyEquipSlot(const std::string& agentId) const {
    // Looks for empty strings in the stored list, so an unknown character, whose list has no
    // entries, gives false.
    return std::ranges::count(getAgentEquipedIds(agentId), "") > 0;
}

bool WarehouseQueries::isHaveAvailableEquipBuilding() const {
    return std::ranges::any_of(derived<Souko>(), [&](const auto& equip) {
        // No null test is needed, as Souko holds only buildings with a master row.
        return getSDEquipData(equip->data_id)->equip_rank <= all().getPlayerLevel();
    });
}

}  // namespace game
