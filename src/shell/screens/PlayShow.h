#pragma once

#include <any>
#include <functional>
#include <string>

#include "base/Game.h"

namespace game {

// What a show's argument is given to call at its end; they may be called late, or never.
struct ShowEnds {
    std::function<void()> succeeded, failed;
};
enum class ShowAs { Dialog, Screen };

// Opens a show or a story, and goes on when it has called back or is gone. True when it has said
// that it succeeded; one that can't be opened or goes without a word has failed. Nothing is locked
// meanwhile, and nothing is closed afterwards.
//
//     bool isTold = co_await playShow("ScreenStoryPlayer", [&](const ShowEnds& ends) {
//         return StoryPlayParams{id, ends.succeeded};
//     }, ShowAs::Screen);
Routine<bool> playShow(std::string id, std::function<std::any(const ShowEnds&)> argument,
                       ShowAs as = ShowAs::Dialog);

// That screen is neither shown nor about to be. For who asks in every frame: it allocates nothing.
bool isClosed(const char* id);
Routine<> closed(const char* id);  // goes on when it is

}  // namespace game
