#pragma once

#include "base/Game.h"
#include "battle/exchange/ResponceLog.h"

namespace game {

// Plays the records of one of a battle's nine phases. A record that can't be played ends its
// routine with an error, mostly a BadRecord.
class BasePhase {
public:
    virtual ~BasePhase() = default;

    virtual void PhaseStart() {}
    virtual Routine<> PhaseUpdate(const ResponceLog& log, const data::result_process& record) = 0;
    virtual void PhaseEnd() {}
};

}  // namespace game
