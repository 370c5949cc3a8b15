#pragma once

#include "engine/gfx/Painter.h"

namespace engine {

enum class FillDirection { LeftToRight, BottomToTop, Clockwise };  // Clockwise starts at the top

void drawRect(Painter& painter, const Rect& rect, Color color);

// Stretches a sprite over a rectangle. One with borders keeps their width, unless the rectangle is
// too small for them.
void drawSprite(Painter& painter, const Sprite& sprite, const Rect& rect, Color color = {});

// Only as much of it as `amount` says, from 0 to 1, as gauges and cooldowns show it.
void drawFilled(Painter& painter, const Sprite& sprite, const Rect& rect, FillDirection direction,
                float amount, Color color = {});

}  // namespace engine
