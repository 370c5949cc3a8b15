#pragma once

#include <memory>

#include "engine/core/Component.h"

namespace engine {

class Renderer;
class RenderTarget;
class Texture;

// Changes the picture as it stands when a camera has drawn, the cameras below it included. It goes
// on that camera's object; one at a time works.
class CameraEffect : public Component {
public:
    // Draws the picture with its effect, all over a target of the same size; null is the window.
    virtual void draw(Renderer& renderer, const std::shared_ptr<Texture>& picture,
                      RenderTarget* target) = 0;

    void onEnable() override;
    void onDisable() override;
};

}  // namespace engine
