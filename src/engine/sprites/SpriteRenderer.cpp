/*
 * Draws one cell of a sheet as a single quad in the object's space, around its origin.
 */
#include "engine/sprites/SpriteRenderer.h"

namespace engine {

void SpriteRenderer::onPaint(Painter& painter, const Rect&) {
    if (!sheet.sprite || color.a <= 0) return;
    Vec2 size = sheet.cellSize() * (1 / pixelsPerUnit);
    // A negative width swaps left and right about the origin, while the texture coordinates stay
    // as they are.
    if (isMirrored) size.x = -size.x;
    // 200 by 100 pixels at the default settings reach from (-1, -0.5) to (1, 0.5).
    Vec2 from = size * origin * -1, to = from + size;
    Rect uv = sheet.uv(cell);
    uint32_t packed = color.packed();
    const Vertex corners[] = {{from.x, from.y, uv.x, uv.y, packed},
                              {to.x, from.y, uv.right(), uv.y, packed},
                              {to.x, to.y, uv.right(), uv.top(), packed},
                              {from.x, to.y, uv.x, uv.top(), packed}};
    if (material) painter.setMaterial(material.get());
    painter.quads(corners, sheet.sprite->texture.get());
    if (material) painter.setMaterial(nullptr);
}

}  // namespace engine
