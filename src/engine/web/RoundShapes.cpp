/*
 * Draws filled and framed rectangles with round corners as rings of quads. A shape becomes an
 * outline with a fixed number of points, and drawBetween joins point i of one outline to point i
 * of another, so outlines must share count and order. Soft edges are thin rings whose color runs
 * to zero alpha across the true edge, from kSoft inside it to kSoft outside.
 */
#include "engine/web/RoundShapes.h"

#include "engine/gfx/Painter.h"
#include "engine/gfx/Sprites.h"

namespace engine {
namespace {

constexpr size_t kSteps = 7, kPoints = 4 * kSteps;  // of each corner, of all
constexpr float kSoft = 0.35f;                      // edges fade over twice as much

using Outline = std::array<Vec2, kPoints>;

// With seven steps, a corner's points lie 15 degrees apart with both ends included, so the
// straight sides need no points of their own. A corner of radius zero yields seven equal points,
// which keeps the count.
Outline outline(const RoundRect& shape) {
    const Rect& r = shape.rect;
    Outline points;
    size_t next = 0;
    // Clockwise from the left side of the upper left corner.
    constexpr Vec2 kCorners[] = {{0, 1}, {1, 1}, {1, 0}, {0, 0}};
    // Never below zero, since clamp needs its upper bound to be no less than its lower, even if an
    // inset made the size negative.
    float most = std::max(0.f, std::min(r.w, r.h) / 2);
    for (size_t corner = 0; corner < 4; ++corner) {
        float radius = std::clamp(shape.radii[corner], 0.f, most);
        Vec2 at = kCorners[corner];
        Vec2 middle{lerp(r.x + radius, r.right() - radius, at.x),
                    lerp(r.y + radius, r.top() - radius, at.y)};
        for (size_t i = 0; i < kSteps; ++i) {
            float turn =
                (static_cast<float>(corner) - 1 + static_cast<float>(i) / (kSteps - 1)) * kPi / 2;
            points[next++] = middle + Vec2{std::sin(turn), std::cos(turn)} * radius;
        }
    }
    return points;
}

RoundRect grown(const RoundRect& shape, float by) {
    return shape.inset({-by, -by, -by, -by});
}

void drawBetween(Painter& painter, const Outline& a, Color colorA, const Outline& b, Color colorB) {
    uint32_t packedA = colorA.packed(), packedB = colorB.packed();
    std::array<Vertex, 4 * kPoints> corners;
    for (size_t i = 0; i < kPoints; ++i) {
        size_t next = (i + 1) % kPoints;
        Vertex* quad = &corners[4 * i];
        quad[0] = {a[i].x, a[i].y, 0, 0, packedA};
        quad[1] = {a[next].x, a[next].y, 0, 0, packedA};
        quad[2] = {b[next].x, b[next].y, 0, 0, packedB};
        quad[3] = {b[i].x, b[i].y, 0, 0, packedB};
    }
    painter.quads(corners, nullptr);
}

}  // namespace

RoundRect RoundRect::inset(const Border& by) const {
    RoundRect result{{rect.x + by.left, rect.y + by.bottom, rect.w - by.left - by.right,
                      rect.h - by.top - by.bottom},
                     radii};
    // Clockwise from the upper left, as the radii are; only the horizontal widths count. A radius
    // of 8 beside a left border of 3 becomes 5, and a square corner stays square even when
    // growing.
    const float sides[] = {by.left, by.right, by.right, by.left};
    for (size_t i = 0; i < 4; ++i) {
        if (radii[i] > 0) result.radii[i] = std::max(0.f, radii[i] - sides[i]);
    }
    return result;
}

void drawRound(Painter& painter, const RoundRect& shape, Color color) {
    if (!shape.hasCorners()) return drawRect(painter, shape.rect, color);
    Outline edge = outline(grown(shape, -kSoft)), middle;
    // All points of the inner outline fall on the center, so the quads collapse into a fan of
    // triangles.
    middle.fill(shape.rect.center());
    drawBetween(painter, edge, color, middle, color);
    drawBetween(painter, outline(grown(shape, kSoft)), color.withAlpha(0), edge, color);
}

void drawRoundFrame(Painter& painter, const RoundRect& outer, const RoundRect& inner, Color color) {
    Color clear = color.withAlpha(0);
    Outline from = outline(grown(outer, -kSoft)), to = outline(grown(inner, kSoft));
    drawBetween(painter, outline(grown(outer, kSoft)), clear, from, color);
    drawBetween(painter, from, color, to, color);
    drawBetween(painter, to, color, outline(grown(inner, -kSoft)), clear);
}

}  // namespace engine
