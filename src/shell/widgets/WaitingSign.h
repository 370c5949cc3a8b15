#pragma once

#include "base/Game.h"
#include "engine/ui/Canvas.h"

namespace game {

// Turns while the player has to wait. It shows after a moment only, so that short waits don't
// flicker.
class WaitingSign : public Component {
public:
    void onEnable() override { mShownFor = 0; }
    void onUpdate(const Tick& tick) override { mShownFor += tick.unscaled; }
    void onArrange(DrawState& state) override;

private:
    double mShownFor = 0;
};

}  // namespace game
