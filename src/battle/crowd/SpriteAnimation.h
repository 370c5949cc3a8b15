#pragma once

#include <array>

#include "base/Game.h"
#include "engine/sprites/Animator.h"

namespace game {

// The walks of a townsperson, by their numbers: one for each element, then the same from the front.
class SpriteAnimation : public Component {
public:
    static constexpr std::array Triggers{"Farming",      "Industry",      "Commerce",
                                         "FarmingFront", "IndustryFront", "CommerceFront"};

    // Without an animator on its object, these do nothing.
    void SetController(AnimatorControllerPtr controller) {
        if (Animator* found = animator()) found->setController(std::move(controller));
    }
    void Play(size_t triggerNum) {
        if (Animator* found = animator()) found->trigger(Triggers.at(triggerNum));
    }

    Animator* animator() {
        if (!mAnimator) mAnimator = object().get<Animator>();
        return mAnimator.get();
    }

private:
    Ref<Animator> mAnimator;
};

}  // namespace game
