#pragma once

#include "base/Game.h"
#include "battle/skills/SkillConfigration.h"
#include "engine/figure/Figure.h"

namespace game {

// What a skeleton asks of the character whose it is.
class SkeletonOwner : public Component {
public:
    virtual SkillConfigration::StateType GetMyState() const = 0;
    // A motion is over, and she is to show her state again.
    virtual void ChangeFacialState(SkillConfigration::StateType state) = 0;
    // Her place in the draw order has been set, which takes her outline away.
    virtual void ResetSkeletonLod() = 0;
};

// What the wrappers of a figure share. They keep nothing of its skeleton, which each load replaces.
class SkeletonBase {
public:
    explicit SkeletonBase(Figure& skeletonComponent) { InitializeSetting(skeletonComponent); }
    void InitializeSetting(Figure& skeletonComponent) { SkeletonComponent = &skeletonComponent; }

    int ID = 0;                 // 0 in the player's team, 1 in the opponent's
    Figure* SkeletonComponent;  // on the same object as the wrapper's holder
};

}  // namespace game
