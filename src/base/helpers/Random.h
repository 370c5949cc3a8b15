#pragma once

namespace game {

// An evenly drawn number from 0 to count - 1; 0 if count is below 1.
int randomBelow(int count);

}  // namespace game
