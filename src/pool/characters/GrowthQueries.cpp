/*
 * Works out how far characters can be trained and awakened, from the master tables, the player's
 * records and the items held. Training sums up the level table and the experience items, and the
 * getters read it through derived. The current level limit is the lower of the player's level and
 * the table's top. Awakening costs are lists indexed by the count that is reached, and entry 0 of
 * the pieces is the price of making the character. The isAvailable checks combine these getters
 * for one character, and the isHave ones try the player's characters until one passes.
 */
#include "pool/characters/GrowthQueries.h"

#include <algorithm>
#include <numeric>

#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "records/replies/CharacterRecords.h"

namespace game {
namespace {

// What training can do for anybody.
struct Training {
    explicit Training(const DataPoolManager& pool) {
        for (const data::SD_Explevel& row : pool.getSDPoolAll().explevel) {
            highestLevel = std::max(highestLevel, row.level);
        }
        for (const data::SD_Item& row : pool.getSDPoolAll().item) {
            if (row.usage != item_usage_DEF::MUSUMEEXP) continue;
            // The count isn't tested, so the list holds each experience item of the master table,
            // held or not.
            items.push_back({row.ID, pool.getItemHaveNum(row.ID), row.exp_agent});
            // The product is taken in 64 bits because it can pass 32: 3,000,000 items of 1,000
            // make 3,000,000,000.
            exp += saturated(int64_t{items.back().haveNum} * row.exp_agent);
        }
    }
    int32_t highestLevel = 0;
    std::vector<data_VessamorIkuseiItem> items;
    int64_t exp = 0;  // that all items give together
};

// An item without a master row gives an empty cost, whose itemId of 0 makes isAvailableAwake
// refuse.
data_VessamorKakuseiItem costOf(const DataPoolManager& pool, int32_t itemId,
                                const std::vector<int32_t>& needs, int32_t awaken) {
    if (!pool.getSDItemData(itemId)) return {};
    return {itemId, pool.getItemHaveNum(itemId), valueAt(needs, awaken)};
}

}  // namespace

// --- levels ---

int32_t GrowthQueries::getVessamorLevel(int32_t exp, bool isRankCap) const {
    int32_t highest = isRankCap ? all().getPlayerLevel() : derived<Training>().highestLevel;
    int32_t level = 0;
    for (const data::SD_Explevel& row : getSDPoolAll().explevel) {
        // The first sumexp entry is the total at which a level starts. With starts of 0, 100 and
        // 300 for levels 1 to 3, 250 gives level 2. The rows may come in any order, as the whole
        // table is read; the result stays 0 when no row fits.
        if (valueAt(row.sumexp, 0) <= exp && row.level <= highest)
            level = std::max(level, row.level);
    }
    return level;
}

int32_t GrowthQueries::getVessamorLevelLimit() const {
    // A player at level 40 and a table up to 100 give 40; at player level 120 the table's 100
    // holds.
    return std::min(all().getPlayerLevel(), derived<Training>().highestLevel);
}

int32_t GrowthQueries::getVessamorLimiteExp() const {
    const data::SD_Explevel* row = all().getSDExpLevel(getVessamorLevelLimit());
    return row ? valueAt(row->sumexp, 0) : 0;
}

bool GrowthQueries::isVessamorIkuseiLimit(const std::string& agentId) const {
    const auto& agent = all().getAgentrecData(agentId);
    // A character who is already above the limit counts as having reached it.
    return agent && agent->level >= getVessamorLevelLimit();
}

bool GrowthQueries::isVessamorLevelMax(const std::string& agentId) const {
    const auto& agent = all().getAgentrecData(agentId);
    return agent && agent->level == derived<Training>().highestLevel;
}

// --- training ---

std::vector<data_VessamorIkuseiItem> GrowthQueries::getIkuseiItemAll() const {
    return derived<Training>().items;
}

VessamorIkuseiAfterStatusData GrowthQueries::getVessamorIkuseiAfterStatusData(int32_t dataId,
                                                                              int32_t exp,
                                                                              int32_t awake) const {
    // Only the level is capped by the player's; exp is handed back as given, even past that cap.
    int32_t level = getVessamorLevel(exp, true);
    return {level, exp, all().getVessamorStatus(dataId, level, awake)};
}

bool GrowthQueries::isAvailableIkusei(const std::string& agentId) const {
    const auto& agent = all().getAgentrecData(agentId);
    if (!agent || agent->level >= getVessamorLevelLimit()) return false;
    const data::SD_Explevel* next = all().getSDExpLevel(saturated(int64_t{agent->level} + 1));
    // Without a next row the need is 0 and the answer false. With 300 to reach and 250 earned, the
    // items must give 50. A total at or past the next threshold also ends in false.
    int64_t need = next ? int64_t{valueAt(next->sumexp, 0)} - agent->exp : 0;
    return need > 0 && derived<Training>().exp >= need && all().isAgentJoinTeam(*agent);
}

bool GrowthQueries::isHaveAvailableIkuseiVessamor() const {
    return std::ranges::any_of(pooled(&data::responsebody::agents), [&](const auto& agent) {
        return isAvailableIkusei(agent->agent_id);
    });
}

// --- awakening ---

int32_t GrowthQueries::getAwakenVessamor(int32_t dataId) const {
    const auto& agent = all().getAgentrecData(dataId);
    // 0 stands both for a character not awakened yet and for one whom the player doesn't have.
    return agent ? agent->awaken : 0;
}

int32_t GrowthQueries::getVessamorAwakeLimit(int32_t dataId) const {
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    // The first entry pays for making her, so 6 entries allow 5 awakenings. The size is made
    // signed first, so that an empty list gives -1, which max lifts to 0.
    return row ? std::max(static_cast<int32_t>(row->awaken_piece_num.size()) - 1, 0) : 0;
}

bool GrowthQueries::isVessamorAwakeLimit(const std::string& agentId) const {
    const auto& agent = all().getAgentrecData(agentId);
    // Without a master row the limit is 0, so even a character who was never awakened counts as at
    // it.
    return agent && agent->awaken >= getVessamorAwakeLimit(agent->data_id);
}

data_VessamorKakuseiItem GrowthQueries::getKakuseiItemData(int32_t dataId, int32_t awaken) const {
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    if (!row) return {};
    return costOf(all(), row->awaken_candy, row->awaken_candy_num, awaken);
}

data_VessamorKakuseiItem GrowthQueries::getKakuseiPieceData(int32_t dataId, int32_t awaken) const {
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    if (!row) return {};
    return costOf(all(), row->awaken_piece, row->awaken_piece_num, awaken);
}

int32_t GrowthQueries::getNeedGoldForAwake(int32_t dataId, int32_t awaken) const {
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    return row ? valueAt(row->awaken_gold_num, awaken) : 0;
}

int32_t GrowthQueries::getSkillIdByAwakeCount(int32_t dataId, int32_t awaken) const {
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    if (!row) return -1;
    // The two lists run in parallel. With skill_lv 0, 2, 4 and skill_id 11, 12, 13, an awakening
    // to 2 brings 12, and 3 isn't found and gives -1. The smaller size is the bound, as the lists
    // may differ in length.
    size_t index = std::ranges::find(row->skill_lv, awaken) - row->skill_lv.begin();
    return index < std::min(row->skill_lv.size(), row->skill_id.size()) ? row->skill_id[index] : -1;
}

bool GrowthQueries::isAvailableAwake(const std::string& agentId) const {
    const auto& agent = all().getAgentrecData(agentId);
    if (!agent || isVessamorAwakeLimit(agentId)) return false;
    // Costs are looked up for the next step: a character awakened twice is checked against entry
    // 3.
    int32_t reached = saturated(int64_t{agent->awaken} + 1);
    data_VessamorKakuseiItem pieces = getKakuseiPieceData(agent->data_id, reached);
    data_VessamorKakuseiItem candies = getKakuseiItemData(agent->data_id, reached);
    // Candies fill in for pieces by adding up both counts. The number to reach is the running
    // total from GetAgentNextPieceNum, not the needNum of either cost, while the gold is that of
    // the next step alone.
    return pieces.itemId != 0 && candies.itemId != 0 &&
           int64_t{pieces.haveNum} + candies.haveNum >= GetAgentNextPieceNum(agent->data_id) &&
           all().getGameMoney() >= getNeedGoldForAwake(agent->data_id, reached);
}

bool GrowthQueries::isHaveAvailableAwakeVessamor() const {
    return std::ranges::any_of(pooled(&data::responsebody::agents), [&](const auto& agent) {
        return isAvailableAwake(agent->agent_id);
    });
}

// --- pieces ---

int32_t GrowthQueries::getHeartPieceNumForMaterializee(int32_t dataId) const {
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    return row ? valueAt(row->awaken_piece_num, 0) : 0;
}

int32_t GrowthQueries::GetAgentNextPieceNum(int32_t dataId) const {
    const data::SD_Agent* row = all().getSDAgentData(dataId);
    if (!row) return -1;
    const auto& agent = all().getAgentrecData(dataId);
    // awaken + 2 entries cover making her, the steps done and the next one. At awaken 1 with 10,
    // 20, 30 and 40 pieces, the first three give 60; a character not owned yet needs just the 10.
    // The min below keeps the range inside the list when no step is left.
    size_t steps = agent ? int64_t{agent->awaken} + 2 : 1;
    const auto& pieces = row->awaken_piece_num;
    return saturated(std::accumulate(pieces.begin(),
                                     pieces.begin() + std::min(steps, pieces.size()), int64_t{0}));
}

int32_t GrowthQueries::getReleasedAgentsNum() const {
    return all().getVessamorCount();
}

}  // namespace game
