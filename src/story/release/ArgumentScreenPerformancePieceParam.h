#pragma once

#include <functional>
#include <string>
#include <utility>
#include <vector>

namespace game {

// What "ScreenPerformancePiece" is opened with, as a dialog, once the pieces are in the pool.
struct ArgumentScreenPerformancePieceParam {
    // A piece item's id and how many of them were gained, in the order in which they are shown.
    std::vector<std::pair<std::string, int>> keyValuePairs;
    // Runs when all have been shown. Closing the show is the opener's task.
    std::function<void()> onQuit;
};

}  // namespace game
