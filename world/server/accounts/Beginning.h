#pragma once

#include <cstdint>

namespace world {

class Master;
class Player;

// Makes a player a new one, with all that the game begins with.
void begin(Player& player, const Master& master, int world, std::int64_t now);

}  // namespace world
