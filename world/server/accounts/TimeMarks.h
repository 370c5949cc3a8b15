#pragma once

#include <cstdint>

namespace world {

class Player;

// The clock can go back: a machine's own is put right, or POST /clock had set it ahead. What the
// player's record then dates later than now would stop her lives, missions and bonuses until that
// time has come. Each such mark is set to now, which pays nothing; the next day begins as usual.
// What says up to where something has been paid never goes back (see Privileges).
void takeBackMarksAhead(Player& player, std::int64_t now);

}  // namespace world
