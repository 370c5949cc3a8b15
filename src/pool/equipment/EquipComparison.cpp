/*
 * Finds buildings that beat those worn, in two separate ways. Equip_CompareValuesAll holds the
 * lowest compare values worn: countWorn fills it, SetMin merges two, and CheckUpperByData tests a
 * building's row against it. EquipComparison instead looks in FreeBuildings for the strongest
 * building in stock by main value and by the set of other values raised. autoEquipBuilding goes
 * through the places with these lookups, writes each choice into the pool and hands the edits to
 * the caller.
 */
#include "pool/equipment/EquipComparison.h"

#include <algorithm>
#include <numeric>

#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"

namespace game {
namespace {

constexpr STATUS_ID kMainStatuses[] = {AGR, IND, COM};
constexpr int32_t kAlwaysBetterRarity = 5;

// Which of the other values it raises, a bit for each; up to 31.
size_t specialsOf(const StatusBonuses& bonuses) {
    // The first status ends up in the highest bit: GDP 16, SAT 8, MEN 4, OFF 2, DEF 1. A building
    // that raises GDP and DEF gives 17, one that raises none of them gives 0.
    size_t specials = 0;
    for (STATUS_ID id : {GDP, SAT, MEN, OFF, DEF}) specials = specials * 2 + (bonuses.of(id) > 0);
    return specials;
}

// The best buildings that nobody wears and that the player's level allows.
struct FreeBuildings {
    struct Best {
        // Starting from 0 means that a building without a positive value is never kept, and id()
        // then stays empty.
        int64_t value = 0;
        const data::equiprec* equip = nullptr;
        void offer(int64_t other, const data::equiprec& equip) {
            if (other > value) *this = {other, &equip};  // among equal ones the first stays
        }
        std::string id() const { return equip ? equip->equip_id : ""; }
    };
    // By main value; then of those that raise just these others, or [0] of all.
    std::array<std::array<Best, 32>, COM + 1> byStatus;
    Best bySum;  // of the main values

    explicit FreeBuildings(const DataPoolManager& pool) {
        for (const auto& equip : pool.getEquipsAll()) {
            if (!pool.isInSouko(*equip)) continue;
            const data::SD_Equip* row = pool.getSDEquipData(equip->data_id);
            if (!row || row->equip_rank > pool.getPlayerLevel()) continue;
            StatusBonuses bonuses = pool.getEquipParamList(*row);
            int64_t sum = 0;
            for (STATUS_ID id : kMainStatuses) {
                sum += bonuses.of(id);
                byStatus[id][0].offer(bonuses.of(id), *equip);
                byStatus[id][specialsOf(bonuses)].offer(bonuses.of(id), *equip);
            }
            bySum.offer(sum, *equip);
        }
    }
};

}  // namespace

// --- the weakest worn ---

void Equip_CompareValuesAll::countWorn(const data::SD_Equip& equip) {
    // A negative number becomes a huge size_t, so the one comparison with the size catches both
    // ends.
    auto category = static_cast<size_t>(equip.compare_category);
    auto special = static_cast<size_t>(equip.compare_sp_category);
    if (category >= valuesplist.size()) return;
    auto& lowest = valuesplist[category].valuelist;
    // A building counts for its category as a whole and for its own kind. A worn value of 40 of
    // kind 2 and then one of 30 of kind 0 leave 30 in [0] and 40 in [2].
    for (size_t kind : {size_t{0}, special}) {
        if (kind >= lowest.size()) continue;
        if (lowest[kind] < 0 || equip.compare_value < lowest[kind])
            lowest[kind] = equip.compare_value;
    }
}

void Equip_CompareValuesAll::SetMin(const Equip_CompareValuesAll& chksrc) {
    if (isEmpty) return;
    for (size_t category = 1; category < valuesplist.size(); ++category) {  // not those without one
        auto& lowest = valuesplist[category].valuelist;
        const auto& others = chksrc.valuesplist[category].valuelist;
        for (size_t kind = 0; kind < lowest.size(); ++kind) {
            // -1 says that nothing is worn and must not win as the lower number.
            if (others[kind] < 0) continue;
            if (lowest[kind] < 0 || others[kind] < lowest[kind]) lowest[kind] = others[kind];
        }
    }
}

bool Equip_CompareValuesAll::CheckUpper(int32_t equip_data_id, int check_playerlevel) const {
    const data::SD_Equip* row = DataPoolManager::GetInstance().getSDEquipData(equip_data_id);
    return row && CheckUpperByData(*row, check_playerlevel);
}

bool Equip_CompareValuesAll::CheckUpperByData(const data::SD_Equip& detailData,
                                              int check_playerlevel) const {
    // The level is checked before the rarity, so even the rarest building is refused while its
    // rank is above the player's level.
    if (detailData.equip_rank > check_playerlevel) return false;
    if (detailData.rarity >= kAlwaysBetterRarity) return true;
    auto category = static_cast<size_t>(detailData.compare_category);
    auto special = static_cast<size_t>(detailData.compare_sp_category);
    if (category >= valuesplist.size()) return false;
    const auto& lowest = valuesplist[category].valuelist;
    int64_t ofAll = lowest[0], ofKind = special < lowest.size() ? lowest[special] : -1;
    // With nothing worn in the category there is nothing to beat, and the answer is no. Otherwise
    // the comparison is strict: with 30 in [0] and 50 for the kind, a value of 30 fails and 31
    // passes.
    if (ofAll < 0 && ofKind < 0) return false;
    // A special kind that nobody wears is always worth having.
    return ofAll < detailData.compare_value || ofKind < detailData.compare_value;
}

// --- better ones ---

std::vector<data_EquipBuildingData> EquipComparison::getAvailableEquipBuildingDataList(
    const std::string& agentId, int32_t slotId) const {
    std::vector<data_EquipBuildingData> buildings;
    if (!all().getAgentrecData(agentId)) return buildings;
    const std::string& present = valueAt(all().getAgentEquipedIds(agentId), slotId);
    buildings.reserve(static_cast<size_t>(all().getSoukoEquipCount()) + 1);
    for (const auto& equip : all().getEquipsAll()) {
        if (!all().isInSouko(*equip) && equip->equip_id != present) continue;
        auto building = all().getEquipBuildingData(equip->equip_id);
        // The level limit holds for the present building as well, so even that one can be left
        // out.
        if (building && building->level <= all().getPlayerLevel())
            buildings.push_back(std::move(*building));
    }
    return buildings;
}

std::string EquipComparison::getHaveMostHighQualityBuildingId(const std::string& agentId,
                                                              int32_t slotId) const {
    if (slotId == WarehouseQueries::LANDMARK_EQUIP_SLOT_ID) return "";
    const std::string& present = valueAt(all().getAgentEquipedIds(agentId), slotId);
    const data::SD_Equip* row = all().getSDEquipDataOfBuilding(present);
    if (!row) return "";
    StatusBonuses bonuses = all().getEquipParamList(*row);
    // The first main value that is positive, in the order AGR, IND, COM, decides alone. A present
    // building with AGR 50 that also raises GDP is held against byStatus[AGR][16]: a best of 60
    // there gives its id, one of 50 an empty text.
    for (STATUS_ID id : kMainStatuses) {
        if (bonuses.of(id) <= 0) continue;
        // For a present building that raises none of the others the index is 0, the best of all,
        // so its replacement may raise more values than it did.
        const auto& best = derived<FreeBuildings>().byStatus[id][specialsOf(bonuses)];
        return best.value > bonuses.of(id) ? best.id() : "";
    }
    return "";
}

std::string EquipComparison::getHaveMostHighQualityBuildingIdForFreeSlot() const {
    return derived<FreeBuildings>().bySum.id();
}

bool EquipComparison::isHaveHighQualityBuilding(const std::string& agentId, int32_t slotId) const {
    return !getHaveMostHighQualityBuildingId(agentId, slotId).empty();
}

bool EquipComparison::isHaveHighQualityBuilding(const std::string& agentId) const {
    for (int32_t slotId = 0; slotId < WarehouseQueries::EQUIP_SLOT_MAX_NUM; ++slotId) {
        if (isHaveHighQualityBuilding(agentId, slotId)) return true;
    }
    return false;
}

bool EquipComparison::isHaveHighQualityBuildingOrJewel() const {
    return std::ranges::any_of(pooled(&data::responsebody::agents), [&](const auto& agent) {
        return isHaveHighQualityBuilding(agent->agent_id) ||
               all().isHaveHighQualityJewel(agent->agent_id);
    });
}

// --- ahead of the server ---

PoolEdits EquipComparison::autoEquipBuilding(const std::string& agentId) {
    PoolEdits edits(*this);
    // Each choice takes a building from the places after it, and may leave one for them.
    std::array<int32_t, WarehouseQueries::EQUIP_SLOT_MAX_NUM> slotIds;
    std::iota(slotIds.begin(), slotIds.end(), 0);
    // Places with the rarest buildings choose first and empty ones, as 0, last; equal ones keep
    // their order. Rarities of 2, 5, none and 5 are handled as places 1, 3, 0, 2.
    std::ranges::stable_sort(slotIds, std::greater(), [&](int32_t slotId) {
        const std::string& worn = valueAt(all().getAgentEquipedIds(agentId), slotId);
        const data::SD_Equip* row = all().getSDEquipDataOfBuilding(worn);
        return row ? row->rarity : 0;
    });
    for (int32_t slotId : slotIds) {
        if (slotId == WarehouseQueries::LANDMARK_EQUIP_SLOT_ID) continue;
        // The worn list and the best building are asked for anew in each round, because the choice
        // counts on the edits made for earlier places.
        std::string better = valueAt(all().getAgentEquipedIds(agentId), slotId).empty()
                                 ? getHaveMostHighQualityBuildingIdForFreeSlot()
                                 : getHaveMostHighQualityBuildingId(agentId, slotId);
        if (!better.empty()) setEquipBuilding(agentId, better, slotId, edits);
    }
    return edits;
}

// Keeps both sides of the link in step: equip_ids of the character and attach_to of the buildings.
// An unknown character or a place outside her list leaves the pool as it is.
void EquipComparison::setEquipBuilding(const std::string& agentId, const std::string& equipId,
                                       int32_t slotId, PoolEdits& edits) {
    const auto& agent = all().getAgentrecData(agentId);
    if (!agent || slotId < 0 || slotId >= std::ssize(agent->equip_ids)) return;
    std::vector<std::string> worn = agent->equip_ids;
    const auto& before = pooledRecord<&data::responsebody::equips>(worn[slotId]);
    const auto& after = pooledRecord<&data::responsebody::equips>(equipId);
    worn[slotId] = equipId;
    // Freeing comes before attaching: when equipId is the building already there, both edits go to
    // the same record, and the last one leaves it worn.
    if (before) edits.set(before, &data::equiprec::attach_to, {});
    if (after) edits.set(after, &data::equiprec::attach_to, {agentId});
    edits.set(agent, &data::agentrec::equip_ids, std::move(worn));
}

}  // namespace game
