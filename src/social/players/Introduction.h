#pragma once

#include <algorithm>
#include <string>

namespace game {

// What a player has written, for a place of so many lines: the breaks beyond them become spaces.
inline std::string inLines(std::string words, int most) {
    std::ranges::replace_if(
        words, [&](char letter) { return letter == '\n' && --most <= 0; }, ' ');
    return words;
}

}  // namespace game
