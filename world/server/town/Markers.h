#pragma once

#include <cstdint>

namespace world {

class Master;
class Player;

// The badges that the client shows: where something waits for the player.
void updateMarkers(Player& player, const Master& master, std::int64_t now);

}  // namespace world
