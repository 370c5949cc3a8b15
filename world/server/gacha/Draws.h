/*
 * Declares the check for whether a player has a free draw at a given time.
 */
#pragma once

#include <cstdint>

namespace world {

class Player;

bool hasFreeDraw(Player& player, std::int64_t now);

}  // namespace world
