#pragma once

#include <cstdint>
#include <memory>

#include "pool/PoolCore.h"

namespace game {
namespace data {
struct info_stage_list;
}

// The quest map, the endless battle, and challenges of its bosses.
class StageQueries : public virtual PoolCore {
public:
    // Where the endless battle stands; null before it is known.
    std::shared_ptr<data::battlerec> getBattleData() const;
    // How the player stands with a stage; null for one that the server hasn't told of.
    const data::info_stage_list* getStageData(int32_t stageId) const;
    int32_t getLeftedResultBattleCount() const;  // fought while the player was away
};

}  // namespace game
