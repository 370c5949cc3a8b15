#pragma once

#include <cstdint>
#include <vector>

namespace game {

// The pieces of which there are enough for a girl whom the player doesn't have.
std::vector<int32_t> listReleaseAgentItemId();

}  // namespace game
