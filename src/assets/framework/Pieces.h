#pragma once

#include <algorithm>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// What stands between the marks, empty pieces too: always one more than there are marks.
inline std::vector<std::string> piecesOf(std::string_view text, char mark) {
    std::vector<std::string> pieces;
    for (size_t at = 0, end = 0; at <= text.size(); at = end + 1) {
        end = std::min(text.find(mark, at), text.size());
        pieces.emplace_back(text.substr(at, end - at));
    }
    return pieces;
}

}  // namespace game
