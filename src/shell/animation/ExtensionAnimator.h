#pragma once

#include <string>

#include "shell/animation/AEPlayer.h"

namespace game {

// Plays animations by name. The layers of an animator are its children that are AEPlayers, and a
// state is any animation file that moves their parts. A layer that isn't there plays nothing.
class ExtensionAnimator {
public:
    explicit ExtensionAnimator(Object& wrapped) : animator(&wrapped) {}

    bool IsPlaying(int layer) const;
    void AnimationPlay(const std::string& stateName, int layer);  // unless that layer still plays
    void ForceAnimationPlay(const std::string& stateName, int layer);
    void ChangePlaySpeed(float speed);

private:
    AEPlayer* playerOf(int layer) const;

    Ref<Object> animator;
};

}  // namespace game
