#pragma once

#include "shell/screens/ScreenBase.h"

namespace game {

// What the release show asks of the gacha. For now there is none, and no screen has this class.
class ScreenGacha : public ScreenBase {
public:
    static constexpr float TRANSITION_TIME = 0.6f;  // seconds

    bool TutorialStartGachaFinished = false;            // the tutorial's first draw is over
    virtual void UpdateConsume() {}                     // shows prices and pieces anew
    virtual void CanvasGroupPerformanceEnable(bool) {}  // shows or hides the draw
};

}  // namespace game
