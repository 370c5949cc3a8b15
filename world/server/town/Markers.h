#pragma once

#include <cstdint>

namespace world {

class Master;
class Player;
class Society;

// The badges that the client shows: where something waits for the player.
void updateMarkers(Player& player, const Society& society, const Master& master, std::int64_t now);

}  // namespace world
