#pragma once

#include "shell/animation/WindowAnimationBase.h"

namespace game {

// What changes the opacity of one part of a login bonus.
class LoginBonusAnimation : public WindowAnimationBase {
public:
    Ref<CanvasGroup> windowalpha;
};

// The white veil lifts.
class LoginBonusFadeInAnimation : public LoginBonusAnimation {
    static constexpr float DURATION = 2;
    static constexpr Ease EASE = Ease::OutCirc;
    void Initialize() override { alpha = {{windowalpha, 1, 0, 0, DURATION, EASE}}; }
};

// And comes back.
class LoginBonusFadeOutAnimation : public LoginBonusAnimation {
    static constexpr float DURATION = 0.5f;
    static constexpr Ease EASE = Ease::OutCirc;
    void Initialize() override { alpha = {{windowalpha, 0, 1, 0, DURATION, EASE}}; }
};

// One sparkle of tomorrow's reward.
class LoginBonusNextItemFlashAnimation : public LoginBonusAnimation {
    static constexpr float DURATION_IN = 0.4f, DURATION_OUT = 0.2f;
    static constexpr Ease EASE = Ease::Linear;
    // The last entry's start is what shows first.
    void Initialize() override {
        alpha = {{windowalpha, 1, 0, DURATION_IN, DURATION_OUT, EASE},
                 {windowalpha, 0, 1, 0, DURATION_IN, EASE}};
    }
};

// Plays it again and again. A playing takes at least a frame.
inline Routine<> playForever(WindowAnimationBase* animation) {
    while (true) co_await animation->Play();
}

}  // namespace game
