#pragma once

#include "base/Game.h"
#include "engine/ui/Touches.h"

namespace game {

// An area where a swipe to the left leads to the quests.
class HomeToBattleScript : public TouchTarget {
public:
    static constexpr float kShortest = 30;

    void onPress(const Touch& touch) override { touchStartPos = touch.local; }
    void onRelease(const Touch& touch) override;

private:
    Vec2 touchStartPos;
};

}  // namespace game
