#pragma once

#include <cstdint>

// The game's luck. It can be foreseen, so it is not for keys, tokens or ids.
namespace game {

// An evenly drawn number from 0 to count - 1; 0 if count is below 1.
int randomBelow(int count);
float randomFraction();                     // from 0 up to 1, which never comes
float randomBetween(float from, float to);  // in either order

// From now on the same seed brings the same numbers. Without one, every start has others.
void seedRandom(uint32_t seed);

}  // namespace game
