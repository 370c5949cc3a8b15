#pragma once

#include <functional>
#include <string>

#include "shell/screens/ScreenBase.h"

namespace game {

struct StoryPlayParams {
    std::string scenarioid;
    std::function<void()> OnEndScenario;
    int bgmNumber = -1;  // afterwards; -1: the music that played before
};

// Plays a story over everything else. For now there is none, and no screen has this class.
class ScreenStoryPlayer : public ScreenBase {
public:
    virtual bool IsEndAdventure() const { return true; }
};

}  // namespace game
