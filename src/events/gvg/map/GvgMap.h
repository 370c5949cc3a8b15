#pragma once

#include <string>
#include <vector>

#include "base/formats/TextFormat.h"
#include "shell/text/TextManager.h"

// What the parts of the world live's map share.
namespace game::GvgMap {

// A side of the map, of which the left is the player's own; also where a figure looks.
enum class Direction { Left = -1, None, Right };

inline constexpr size_t INDEX_LEFT = 0, INDEX_RIGHT = 1;
inline constexpr float ONE_COMBAT_TIME = 4.8f;  // seconds

// The map has words of its own for where the table has none.
inline std::string textOr(const std::string& id, const std::string& otherwise,
                          const std::vector<TextValue>& words = {}) {
    const TextManager& texts = TextManager::instance();
    return formatText(texts.isGet(id) ? texts.Get(id) : otherwise, words);
}

}  // namespace game::GvgMap
