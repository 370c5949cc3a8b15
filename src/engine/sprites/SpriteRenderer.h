#pragma once

#include <memory>

#include "engine/core/Component.h"
#include "engine/sprites/SpriteSheet.h"

namespace engine {

// Shows a picture, or one cell of it, at its object's place, as large as its pixels say. A
// SortGroup on the object or above it tells the camera, layer and order.
class SpriteRenderer : public Component {
public:
    SpriteSheet sheet;
    int cell = 0;
    float pixelsPerUnit = 100;
    Vec2 origin{0.5f, 0.5f};  // the point of the picture that stands at the object's place
    bool isMirrored = false;
    Color color;
    std::shared_ptr<const Material> material;

    const SpritePtr& sprite() const { return sheet.sprite; }
    void setSprite(SpritePtr whole) { sheet = {std::move(whole)}; }

    void onPaint(Painter& painter, const Rect&) override;
};

}  // namespace engine
