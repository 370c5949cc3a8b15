#pragma once

#include "pool/PoolCore.h"

namespace game {

// Missions, the daily reward, and the pages that they lead to.
class MissionQueries : public virtual PoolCore {
};

}  // namespace game
