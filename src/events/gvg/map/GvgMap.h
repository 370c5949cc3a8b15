#pragma once

#include <cstddef>

// What the parts of the world live's map share.
namespace game::GvgMap {

// A side of the map, of which the left is the player's own; also where a figure looks.
enum class Direction { Left = -1, None, Right };

inline constexpr size_t INDEX_LEFT = 0, INDEX_RIGHT = 1;
inline constexpr float ONE_COMBAT_TIME = 4.8f;  // seconds

}  // namespace game::GvgMap
