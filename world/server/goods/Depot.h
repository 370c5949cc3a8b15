#pragma once

namespace world {

class Master;
class Player;

// For so many more buildings there is room in the warehouse; below 0 if it overflows.
int freePlaces(const Player& player, const Master& master);

}  // namespace world
