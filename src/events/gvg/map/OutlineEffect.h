#pragma once

#include "base/Game.h"
#include "engine/gfx/Material.h"
#include "engine/ui/CameraEffect.h"

namespace game {

// Draws a dark line wherever the colours of its camera's picture change sharply.
class OutlineEffect : public CameraEffect {
public:
    OutlineEffect();
    void draw(Renderer& renderer, const std::shared_ptr<Texture>& picture,
              RenderTarget* target) override;

private:
    Material mEdges;
};

}  // namespace game
