#pragma once

#include "engine/gfx/Painter.h"

namespace engine {

// A picture that is divided into cells of one size, counted along its rows from the upper left.
struct SpriteSheet {
    SpritePtr sprite;
    int columns = 1, rows = 1;

    // Whether a picture can have so many columns and rows.
    static bool canHave(Vec2 cells) {
        return cells.x >= 1 && cells.y >= 1 && cells.x <= 1000 && cells.y <= 1000;
    }

    int count() const { return columns * rows; }
    Vec2 cellSize() const {  // in pixels
        return {sprite->size.x / static_cast<float>(columns),
                sprite->size.y / static_cast<float>(rows)};
    }
    // Where a cell is on the texture.
    Rect uv(int cell) const {
        const Rect& whole = sprite->uv;
        float w = whole.w / static_cast<float>(columns), h = whole.h / static_cast<float>(rows);
        return {whole.x + w * static_cast<float>(cell % columns),
                whole.top() - h * static_cast<float>(cell / columns % rows + 1), w, h};
    }
};

}  // namespace engine
