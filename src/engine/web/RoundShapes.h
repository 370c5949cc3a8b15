#pragma once

#include <array>

#include "engine/core/Math.h"

namespace engine {

class Painter;

// A rectangle with round corners, as pages have them; the radii from the upper left clockwise.
struct RoundRect {
    Rect rect;
    std::array<float, 4> radii{};

    bool hasCorners() const { return radii != std::array<float, 4>{}; }
    RoundRect inset(const Border& by) const;
};

void drawRound(Painter& painter, const RoundRect& shape, Color color);
// What lies between the edge of one and that of another inside it.
void drawRoundFrame(Painter& painter, const RoundRect& outer, const RoundRect& inner, Color color);

}  // namespace engine
