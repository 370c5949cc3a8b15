#pragma once

#include <cstdint>

namespace world {

class Master;
class Player;

// What years of play heap up, for benches: 200 girls and 3,000 buildings.
struct LargeAccount {
    static constexpr int kGirls = 200, kBuildings = 3000;
    static constexpr int kMoreRoom = 1400;  // in every warehouse, for those that nobody wears

    // She meets girls until she has fifteen, but none whose hearts she is collecting. The rest are
    // doubles, with ids from "a1" on and all their places built on.
    static void grow(Player& player, const Master& master, std::int64_t now);
};

}  // namespace world
