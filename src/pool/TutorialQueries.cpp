/*
 * Reads the tutorial step from the pooled player record; without a record it is 0.
 */
#include "pool/TutorialQueries.h"

#include "net/records/PlayerRecords.h"
#include "pool/DataPoolManager.h"

namespace game {

int TutorialQueries::getTutorialSequenceID() const {
    const auto& pc = getPoolResult().pc;
    return pc ? pc->tutorial_step : 0;
}

}  // namespace game
