#pragma once

#include "base/Game.h"

namespace game {

// The panel that foretells what the lives will bring. For now it only remembers what it is told.
class BattleFeature : public Component {
public:
    void SetCanvasGroupeAlpha(float to) { alpha = to; }

    float alpha = 1;
};

}  // namespace game
