#pragma once

#include "base/Game.h"
#include "engine/core/Component.h"

namespace game {

// Tells the opener of a story that never came that it is over, for she would wait for ever.
class DroppedStories : public Component {
public:
    void onCreate() override;
};

}  // namespace game
