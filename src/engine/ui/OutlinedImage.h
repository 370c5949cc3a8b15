#pragma once

#include "engine/ui/Image.h"

namespace engine {

// An image with copies of itself behind it, moved to its four corners.
class OutlinedImage : public Image {
public:
    Color outlineColor{0, 0, 0, 0.5f};
    Vec2 outlineDistance{2, 2};

    void onPaint(Painter& painter, const Rect& rect) override;
};

}  // namespace engine
