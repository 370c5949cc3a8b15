#pragma once

#include "pool/battles/RaidQueries.h"

namespace game {

// All that a raid can bring, whether it is the chosen one or has just been found.
std::vector<RaidQueries::RaidReward> rewardsOfRaid(const PoolCore& pool,
                                                   const data::marshaling& marshaling);

}  // namespace game
