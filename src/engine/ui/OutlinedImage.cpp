/*
 * Paints four shifted copies of the sprite before the image itself, so that the image lies on top.
 */
#include "engine/ui/OutlinedImage.h"

#include "engine/gfx/Sprites.h"

namespace engine {

void OutlinedImage::onPaint(Painter& painter, const Rect& rect) {
    if (sprite) {
        for (Vec2 side : {Vec2{-1, -1}, {1, -1}, {1, 1}, {-1, 1}}) {
            Rect moved{rect.x + side.x * outlineDistance.x, rect.y + side.y * outlineDistance.y,
                       rect.w, rect.h};
            // The outline fades with the image: 0.5 on an image at 0.5 gives 0.25.
            drawSprite(painter, *sprite, moved, outlineColor.withAlpha(outlineColor.a * color.a));
        }
    }
    Image::onPaint(painter, rect);
}

}  // namespace engine
