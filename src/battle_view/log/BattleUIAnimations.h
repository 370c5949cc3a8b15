/*
 * Initialize turns the public fields into one move for each entry of moveRect, with shared ends
 * and timing. The two derived types set one end to kOpen and leave the other at its default, so
 * closing retraces opening.
 */
#pragma once

#include <vector>

#include "shell/animation/WindowAnimationBase.h"

namespace game {

// Slides parts of the live's overlay from one place to another.
class BattleUISlide : public WindowAnimationBase {
public:
    std::vector<Ref<Object>> moveRect;
    Vec2 fromPosition, toPosition;
    float delay = 0, duration = 0.5f;
    Ease ease = Ease::OutCirc;

protected:
    static constexpr Vec2 kOpen{-628, 0};

    void Initialize() override {
        // Without this, a second Initialize would add the same moves again.
        position.clear();
        for (const Ref<Object>& rect : moveRect)
            position.push_back({rect, fromPosition, toPosition, delay, duration, ease});
    }
};

struct BattleUIOpenAnimation : BattleUISlide {
    BattleUIOpenAnimation() { toPosition = kOpen; }
};

struct BattleUICloseAnimation : BattleUISlide {
    BattleUICloseAnimation() { fromPosition = kOpen; }
};

}  // namespace game
