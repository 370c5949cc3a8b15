#pragma once

#include "base/Game.h"
#include "engine/sprites/SpriteRenderer.h"

namespace game {

// Shows the picture of a state with the sprite renderer of its object.
class StatusIcon : public Component {
public:
    void SetStatusIcon(SpritePtr sprite) {
        if (auto* renderer = object().get<SpriteRenderer>())
            renderer->sheet = {.sprite = std::move(sprite)};
    }
};

// Marks the place where such icons stand.
class StatusAilments : public Component {};

}  // namespace game
