/*
 * Paints a sprite, whole or partly filled, or a plain colour where there is none.
 */
#include "engine/ui/Image.h"

#include "engine/core/Object.h"

namespace engine {
namespace {

Rect largestWithin(const Rect& rect, Vec2 size) {
    // A size of zero can't be divided by, so the rectangle stays whole.
    if (size.x <= 0 || size.y <= 0) return rect;
    // The smaller factor fits both sides: 100 by 50 in 300 by 300 becomes 300 by 150, centred.
    Vec2 fitted = size * std::min(rect.w / size.x, rect.h / size.y);
    return {rect.center().x - fitted.x / 2, rect.center().y - fitted.y / 2, fitted.x, fitted.y};
}

}  // namespace

Rect Image::placeIn(const Rect& rect) const {
    return keepsAspect && sprite ? largestWithin(rect, sprite->size) : rect;
}

void Image::onPaint(Painter& painter, const Rect& rect) {
    Color shown = color * tint;
    if (shown.a <= 0 || (!sprite && hidesWithoutSprite)) return;
    if (material) painter.setMaterial(material.get());
    if (!sprite) {
        drawRect(painter, rect, shown);
    } else {
        Rect place = placeIn(rect);
        if (fill) {
            drawFilled(painter, *sprite, place, *fill, amount, shown);
        } else {
            drawSprite(painter, *sprite, place, shown);
        }
    }
    // Otherwise whatever is painted next would use this material too.
    if (material) painter.setMaterial(nullptr);
}

}  // namespace engine
