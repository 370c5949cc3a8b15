#pragma once

#include "base/Game.h"

namespace game {

// Fits the canvases below it to the safe area, and then lets them show.
class DebugScreens : public Component {
public:
    void onCreate() override;
    void onStart() override;
};

}  // namespace game
