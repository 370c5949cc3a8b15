#pragma once

#include <functional>

#include "base/Game.h"

namespace game {

// Something of the tools that lies over the game. While it is the topmost such thing that takes
// touches, the back key closes it, and the game hears nothing.
class BackKeyTarget : public Component {
public:
    explicit BackKeyTarget(std::function<void()> close) : mClose(std::move(close)) {}
    static bool takeBackKey();  // false: none shows

private:
    std::function<void()> mClose;
};

}  // namespace game
