/*
 * Works out which places for jewels are open, what jewels raise and which in stock beat those
 * worn, and equips the best ahead of the server. Ids are texts in the records and numbers in most
 * of the answers, where 0 means an empty place or no jewel. The searches use StoredJewels: the top
 * level of each series for replacing, and one overall best for empty places. autoEquipJewel
 * applies both through setEquipJewel, which changes the counts in stock together with the
 * character's list.
 */
#include "pool/equipment/JewelQueries.h"

#include <algorithm>
#include <unordered_map>

#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"
#include "records/replies/ItemRecords.h"

namespace game {
namespace {

constexpr int32_t kMostAddedSlots = 100;  // lists are made that long, whatever the master data say

// The combined categories stand for several values, while another number matches only itself:
// AGR_IND raises AGR and IND, but not COM.
bool raises(int32_t category, int32_t status) {
    switch (category) {
        case AGR_COM:
            return status == AGR || status == COM;
        case AGR_IND:
            return status == AGR || status == IND;
        case IND_COM:
            return status == IND || status == COM;
        case AGR_IND_COM:
            return status == AGR || status == IND || status == COM;
        default:
            return status == category;
    }
}

// Puts the series into the upper 32 bits, so that adding 1 to the key asks for the next level of
// the same series: series 3, level 4 becomes series 3, level 5.
int64_t seriesAndLevel(const data::SD_Item& jewel) {
    return (int64_t{jewel.series} << 32) + jewel.lvl;
}

// The best jewels in stock.
struct StoredJewels {
    std::unordered_map<int32_t, const data::SD_Item*> bySeries;
    int32_t best = 0;

    explicit StoredJewels(const DataPoolManager& pool) {
        const data::SD_Item* highest = nullptr;
        for (const auto& jewel : pool.getSoukoJewelAll()) {
            int32_t id = toNumber(jewel->item_id);
            const data::SD_Item* row = pool.getSDItemData(id);
            if (!row) {  // it will do when there is no other
                if (best == 0) best = id;
                continue;
            }
            // operator[] makes a null entry for a new series, and the next line fills it at once,
            // so betterThan can follow whatever entry it finds.
            const data::SD_Item*& ofSeries = bySeries[row->series];
            if (!ofSeries || row->lvl > ofSeries->lvl) ofSeries = row;
            // The higher level wins, then the lower series number: of series 3 at level 4, series
            // 2 at level 5 and series 1 at level 5, the last becomes the best.
            if (!highest || row->lvl > highest->lvl ||
                (row->lvl == highest->lvl && row->series < highest->series)) {
                highest = row;
                best = id;
            }
        }
    }
    // The one of its series with the highest level above its own, or null.
    const data::SD_Item* betterThan(const data::SD_Item* jewel) const {
        auto found = jewel ? bySeries.find(jewel->series) : bySeries.end();
        return found != bySeries.end() && found->second->lvl > jewel->lvl ? found->second : nullptr;
    }
};

}  // namespace

// --- what is open ---

int32_t JewelQueries::getJewelEquipableLevel() const {
    return all().getPermission("jewel");
}
bool JewelQueries::isJewelEquipLevel() const {
    return all().isOpen("jewel");
}

int JewelQueries::getOpenedJewelSlotNum() const {
    // A VIP level without a row adds nothing, and a negative jewel_ext counts as 0. With a
    // jewel_ext of 2 there are 3 + 2 = 5 open places.
    const data::SD_Vipflag* vip = all().getSDVipFlagData(all().getPlayerVipLevel());
    return getDefaultOpenedJewelSlotNum() +
           (vip ? std::clamp(vip->jewel_ext, 0, kMostAddedSlots) : 0);
}

int JewelQueries::getJewelSlotMaxNum() const {
    int32_t most = 0;
    for (const data::SD_Vipflag& vip : getSDPoolAll().vipflag) most = std::max(most, vip.jewel_ext);
    return getDefaultOpenedJewelSlotNum() + std::min(most, kMostAddedSlots);
}

int32_t JewelQueries::getVipLevelForOpenedJewelSlot(int32_t slotId) const {
    // slotId counts from 0: places 0 to 2 give 0 or less here and are open from the start, while
    // place 3 looks for the row with a jewel_ext of 1.
    int32_t added = slotId + 1 - getDefaultOpenedJewelSlotNum();
    if (added <= 0) return 0;
    const auto* vip = masterRow<&data::SD_root::vipflag, &data::SD_Vipflag::jewel_ext>(added);
    return vip ? vip->viplevel : 0;
}

// --- what characters wear ---

const std::vector<std::string>& JewelQueries::getAgentEquipedJewelIds(
    const std::string& agentId) const {
    static const std::vector<std::string> none;
    const auto& agent = all().getAgentrecData(agentId);
    return agent ? getAgentEquipedJewelIds(*agent) : none;
}

const std::vector<std::string>& JewelQueries::getAgentEquipedJewelIds(const data::agentrec& agent) {
    return agent.jewel_ids;
}

int32_t JewelQueries::getSlotEquipedJewelId(const std::string& agentId, int32_t slotId) const {
    return toNumber(valueAt(getAgentEquipedJewelIds(agentId), slotId));
}

std::vector<data_SlotEquipedJewelData> JewelQueries::getSlotEquipedJewelDataList(
    const std::string& agentId) const {
    std::vector<data_SlotEquipedJewelData> slots(getOpenedJewelSlotNum());
    for (int32_t i = 0; i < std::ssize(slots); ++i)
        slots[i] = {i, getSlotEquipedJewelId(agentId, i)};
    return slots;
}

int JewelQueries::getOccupiedJewelSlotNum(const std::string& agentId) const {
    // An empty place can hold an empty text or the "0" that setEquipJewel writes, so the number is
    // tested and not the text.
    return static_cast<int>(std::ranges::count_if(
        getAgentEquipedJewelIds(agentId), [](const std::string& id) { return toNumber(id) > 0; }));
}

// --- what a jewel is ---

int32_t JewelQueries::getJewelParam(JEWEL_STATUS_ID id, int32_t category, int32_t power) {
    // The power isn't divided among the values: AGR_IND with a power of 20 gives 20 to AGR and 20
    // to IND.
    return raises(category, id) ? power : 0;
}

StatusBonuses JewelQueries::getJewelParamList(int32_t id) const {
    StatusBonuses bonuses;
    const data::SD_Item* jewel = all().getSDItemData(id);
    if (!jewel) return bonuses;
    for (data_JewelUpStatus& status : bonuses) {
        status.upValue = getJewelParam(status.statusId, jewel->category, jewel->power);
    }
    return bonuses;
}

bool JewelQueries::isCategoryStatusUpJewel(int32_t id, int32_t category) const {
    const data::SD_Item* jewel = all().getSDItemData(id);
    // raises() matches single values, so a combined category is compared directly: a jewel of
    // AGR_COM asked about AGR_COM passes only by the first test. A jewel without power raises
    // nothing.
    return jewel && jewel->power != 0 &&
           (jewel->category == category || raises(jewel->category, category));
}

// --- putting two together ---

int32_t JewelQueries::getCombinedJewelId(int32_t id) const {
    const data::SD_Item* jewel = all().getSDItemData(id);
    if (!jewel) return 0;
    const auto* next = masterRow<&data::SD_root::item, seriesAndLevel>(seriesAndLevel(*jewel) + 1);
    return next ? next->ID : 0;
}

bool JewelQueries::isHaveAvailableCombineJewel() const {
    return isJewelEquipLevel() &&
           std::ranges::any_of(all().getSoukoJewelAll(), [&](const auto& jewel) {
               return jewel->num >= 2 && getCombinedJewelId(toNumber(jewel->item_id)) != 0;
           });
}

// --- better ones in stock ---

bool JewelQueries::isHaveAvailableEquipJewel() const {
    return derived<StoredJewels>().best != 0;
}

bool JewelQueries::isHaveHighQualityJewel(int32_t id) const {
    return derived<StoredJewels>().betterThan(all().getSDItemData(id)) != nullptr;
}

bool JewelQueries::isHaveHighQualityJewel(const std::string& agentId) const {
    return std::ranges::any_of(getAgentEquipedJewelIds(agentId), [&](const std::string& id) {
        return isHaveHighQualityJewel(toNumber(id));
    });
}

int32_t JewelQueries::getHaveMostHighQualityJewelId(const std::string& agentId,
                                                    int32_t slotId) const {
    const data::SD_Item* worn = all().getSDItemData(getSlotEquipedJewelId(agentId, slotId));
    const data::SD_Item* better = derived<StoredJewels>().betterThan(worn);
    return better ? better->ID : 0;
}

int32_t JewelQueries::getHaveMostHighQualityJewelIdForFreeSlot() const {
    return derived<StoredJewels>().best;
}

// --- ahead of the server ---

PoolEdits JewelQueries::autoEquipJewel(const std::string& agentId) {
    PoolEdits edits(*this);
    // Each choice takes a jewel from the places after it, and may leave one for them.
    std::vector<data_SlotEquipedJewelData> slots = getSlotEquipedJewelDataList(agentId);
    // Some servers list fewer places than are open.
    if (const auto& agent = all().getAgentrecData(agentId);
        agent && agent->jewel_ids.size() < slots.size()) {
        // setEquipJewel refuses places beyond the end of the list, so the list is lengthened
        // before any choice is made: with 3 entries and 5 open places, the jewels for places 3 and
        // 4 would otherwise be dropped.
        std::vector<std::string> places = agent->jewel_ids;
        places.resize(getJewelSlotMaxNum());
        edits.set(agent, &data::agentrec::jewel_ids, std::move(places));
    }
    // The highest worn level chooses first, and empty places come last. With levels 5 and 3 of one
    // series worn and a 6 in stock, the first place takes the 6, and the second can then take the
    // 5 that came free.
    std::ranges::stable_sort(slots, std::greater(), [&](const data_SlotEquipedJewelData& slot) {
        const data::SD_Item* worn = all().getSDItemData(slot.jewelId);
        return worn ? worn->lvl : 0;
    });
    for (const data_SlotEquipedJewelData& slot : slots) {
        int32_t better = slot.jewelId == 0 ? getHaveMostHighQualityJewelIdForFreeSlot()
                                           : getHaveMostHighQualityJewelId(agentId, slot.slotId);
        if (better != 0) setEquipJewel(agentId, better, slot.slotId, edits);
    }
    return edits;
}

// Makes up to three edits: the old jewel goes back into stock, the new one leaves it, and the list
// names the new id. An unknown character or a place outside the list changes nothing.
void JewelQueries::setEquipJewel(const std::string& agentId, int32_t jewelId, int32_t slotId,
                                 PoolEdits& edits) {
    const auto& agent = all().getAgentrecData(agentId);
    if (!agent) return;
    std::vector<std::string> worn = agent->jewel_ids;
    // A record without any entries gets its full length first, or the range check below would
    // refuse every place.
    if (worn.empty()) worn.resize(getJewelSlotMaxNum());
    if (slotId < 0 || slotId >= std::ssize(worn)) return;

    const auto& before = all().getItemData(toNumber(worn[slotId]));
    const auto& after = all().getItemData(jewelId);
    worn[slotId] = std::to_string(jewelId);
    if (before) edits.set(before, &data::itemrec::num, saturated(int64_t{before->num} + 1));
    // The count is read after the edit above, so that for the jewel already in this place one up
    // and one down cancel out.
    if (after) edits.set(after, &data::itemrec::num, saturated(int64_t{after->num} - 1));
    edits.set(agent, &data::agentrec::jewel_ids, std::move(worn));
}

}  // namespace game
