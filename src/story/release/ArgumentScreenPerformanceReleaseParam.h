#pragma once

#include <functional>

namespace game {

// What "ScreenPerformanceRelease" is opened with, as a dialog. It has the server bind the pieces,
// plays the show and her first story, runs one of the two actions, and then closes by itself.
// Another one that is opened meanwhile waits for that.
struct ArgumentScreenPerformanceReleaseParam {
    int ItemID = 0;  // her piece item
    std::function<void()> OnSucceeded;
    std::function<void()> OnFailed;  // the player has been told already
    int PieceIndex = 0;              // the entry of the piece show that has opened it
};

}  // namespace game
