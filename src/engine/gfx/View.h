#pragma once

#include "engine/core/Math.h"

namespace engine {

// Which part of the world is shown, and on which pixels of the target, from its lower left corner.
struct View {
    Vec2 center;
    Vec2 size;      // in units of the world
    Rect viewport;  // in pixels

    Vec2 toWorld(Vec2 pixel) const {
        return {center.x + ((pixel.x - viewport.x) / viewport.w - 0.5f) * size.x,
                center.y + ((pixel.y - viewport.y) / viewport.h - 0.5f) * size.y};
    }
    Vec2 toPixel(Vec2 world) const {
        return {viewport.x + ((world.x - center.x) / size.x + 0.5f) * viewport.w,
                viewport.y + ((world.y - center.y) / size.y + 0.5f) * viewport.h};
    }
};

}  // namespace engine
