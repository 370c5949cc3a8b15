#pragma once

#include "base/Game.h"
#include "engine/ui/TouchTarget.h"

namespace game {

// An area where a swipe to the left leads to the quests.
class HomeToBattleScript : public TouchTarget {
public:
    static constexpr float kShortest = 30 / 1080.f;  // of the window's height

    bool wantsDrag(Vec2) const override { return true; }
    void onDragEnd(const Touch& touch) override;
};

}  // namespace game
