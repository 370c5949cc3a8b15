#pragma once

#include <functional>
#include <string>

namespace game {

// What the story player is opened with: AddScreen(ScreenName::Adventure, StoryPlayParams{...}).
struct StoryPlayParams {
    std::string scenarioid;
    // Once, also when the story can't be played or is taken away; not when it goes with its scene.
    std::function<void()> OnEndScenario = {};
    int bgmNumber = -1;  // afterwards; -1: the music that played before
};

}  // namespace game
