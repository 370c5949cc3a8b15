/*
 * Answers questions about stages and the endless battle from the pooled reply. Stages are found by
 * id through an index over the stage list; missing parts give null or 0.
 */
#include "pool/StageQueries.h"

#include "net/records/BattleRecords.h"
#include "pool/DataPoolManager.h"

namespace game {

namespace {

// Stands in while no stage list has come; list() returns a reference, so it can't be a local.
std::vector<data::info_stage_list> noStages;

struct Stages : Index<data::info_stage_list, &data::info_stage_list::id> {
    explicit Stages(const DataPoolManager& pool) : Index(list(pool)) {}
    static const std::vector<data::info_stage_list>& list(const DataPoolManager& pool) {
        const auto& battle = pool.getPoolResult().battle;
        return battle && battle->stage_list ? battle->stage_list->stage : noStages;
    }
};

}  // namespace

std::shared_ptr<data::battlerec> StageQueries::getBattleData() const {
    // Only the first record counts, however many there are.
    const auto& battles = pooled(&data::responsebody::battles);
    return battles.empty() ? nullptr : battles.front();
}

const data::info_stage_list* StageQueries::getStageData(int32_t stageId) const {
    return derived<Stages>().find(stageId);
}

int32_t StageQueries::getLeftedResultBattleCount() const {
    const auto& battle = getPoolResult().battle;
    return battle && battle->pass ? battle->pass->is_passed : 0;
}

}  // namespace game
