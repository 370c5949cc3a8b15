#pragma once

#include <array>

#include "pool/PoolCore.h"

namespace game {

// Battles against other players, and between guilds.
class VersusQueries : public virtual PoolCore {
public:
    static constexpr std::array<int, 4> GVG_UPZONE_RANK_ARRAY{1, 2, 3, 4};
    static constexpr std::array<int, 4> GVG_DOWNZONE_RANK_ARRAY{5, 6, 7, 8};
};

}  // namespace game
