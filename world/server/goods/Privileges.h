#pragma once

#include <cstdint>

namespace world {

class Master;
class Player;

// What a paying player has been promised for later. It is looked after at her login and around each
// of her calls, and each thing comes once.
struct Privileges {
    Player& player;
    const Master& master;
    std::int64_t now;

    // Puts the day's packs on sale again, and sends the gifts and plan rewards that are due.
    void keep();
    // Thirty days from today on, or after those that she has left.
    void extendMonthlyPack();
    // For a ready-made player: she has had all of it up to now.
    void markAsKept();
};

}  // namespace world
