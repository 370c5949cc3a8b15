/*
 * Turns rectangles and sprites into quads of four vertices, built on the stack and passed to
 * Painter::quads() in one call. A sprite without borders is one quad, one with borders up to nine.
 * Straight fills clip a whole drawSprite(), whereas the clockwise one builds its own fan and
 * leaves borders out of account.
 */
#include "engine/gfx/Sprites.h"

#include <algorithm>

namespace engine {
namespace {

// A rectangle and the part of the texture that lies on it.
void quad(Vertex* out, const Rect& rect, const Rect& uv, uint32_t color) {
    // The corners go round the rectangle, starting at its x and y; drawSprite() writes its parts
    // in the same order.
    out[0] = {rect.x, rect.y, uv.x, uv.y, color};
    out[1] = {rect.right(), rect.y, uv.right(), uv.y, color};
    out[2] = {rect.right(), rect.top(), uv.right(), uv.top(), color};
    out[3] = {rect.x, rect.top(), uv.x, uv.top(), color};
}

// The four lines that a border draws through a length, and through the picture.
struct Lines {
    float place[4], picture[4];

    Lines(float at, float length, float uv, float uvLength, float size, float low, float high) {
        // Too short for both borders, it shrinks them alike.
        float k = low + high > length ? length / (low + high) : 1;
        // With borders of 10 and 20, a length of 100 from 0 gives 0, 10, 80, 100. A length of 15
        // halves the borders to 0, 5, 5, 15, which leaves no middle.
        float places[] = {at, at + low * k, at + length - high * k, at + length};
        // The picture's lines ignore the shrinking, so a narrowed border still shows its whole
        // picture, only squeezed.
        float pictures[] = {uv, uv + uvLength * low / size, uv + uvLength * (size - high) / size,
                            uv + uvLength};
        std::copy_n(places, 4, place);
        std::copy_n(pictures, 4, picture);
    }
};

}  // namespace

void drawRect(Painter& painter, const Rect& rect, Color color) {
    Vertex corners[4];
    quad(corners, rect, {}, color.packed());
    painter.quads(corners, nullptr);
}

void drawSprite(Painter& painter, const Sprite& sprite, const Rect& rect, Color color) {
    Vertex corners[9 * 4];
    uint32_t packed = color.packed();
    const Border& border = sprite.border;
    if (border == Border{}) {
        quad(corners, rect, sprite.uv, packed);
        painter.quads({corners, 4}, sprite.texture.get());
        return;
    }
    Lines across(rect.x, rect.w, sprite.uv.x, sprite.uv.w, sprite.size.x, border.left,
                 border.right);
    // The bottom border is the low one here, because y grows upwards.
    Lines up(rect.y, rect.h, sprite.uv.y, sprite.uv.h, sprite.size.y, border.bottom, border.top);
    Vertex* to = corners;
    for (int row = 0; row < 3; ++row) {
        // Parts without extent are left out, such as a border of 0 or a middle that the borders
        // have used up. So fewer than nine quads may reach the painter.
        if (up.place[row] >= up.place[row + 1]) continue;
        for (int column = 0; column < 3; ++column) {
            if (across.place[column] >= across.place[column + 1]) continue;
            auto vertex = [&](int x, int y) {
                return Vertex{across.place[x], up.place[y], across.picture[x], up.picture[y],
                              packed};
            };
            *to++ = vertex(column, row);
            *to++ = vertex(column + 1, row);
            *to++ = vertex(column + 1, row + 1);
            *to++ = vertex(column, row + 1);
        }
    }
    painter.quads({corners, to}, sprite.texture.get());
}

void drawFilled(Painter& painter, const Sprite& sprite, const Rect& rect, FillDirection direction,
                float amount, Color color) {
    amount = std::clamp(amount, 0.f, 1.f);
    if (amount == 0) return;
    if (direction != FillDirection::Clockwise) {
        bool isUp = direction == FillDirection::BottomToTop;
        // Clipping cuts the sprite off where scaling the rectangle would squeeze its picture and
        // borders. At 0.25, a width of 80 shows its left 20.
        painter.pushClip(isUp ? Rect{rect.x, rect.y, rect.w, rect.h * amount}
                              : Rect{rect.x, rect.y, rect.w * amount, rect.h});
        drawSprite(painter, sprite, rect, color);
        painter.popClip();
        return;
    }

    // A fan from the middle, over the corners that the hand has passed, to where it points.
    static constexpr Vec2 kOutline[] = {{0.5f, 1}, {1, 1}, {1, 0}, {0, 0}, {0, 1}, {0.5f, 1}};
    // The share of a full turn at which the hand reaches each point of the outline; the corners
    // lie at odd eighths.
    static constexpr float kTurns[] = {0, 0.125f, 0.375f, 0.625f, 0.875f, 1};
    auto vertex = [&](Vec2 at) {
        return Vertex{rect.x + at.x * rect.w, rect.y + at.y * rect.h,
                      sprite.uv.x + at.x * sprite.uv.w, sprite.uv.y + at.y * sprite.uv.h,
                      color.packed()};
    };
    Vertex corners[5 * 4];
    size_t count = 0;
    // Each round covers one stretch of the outline. An amount of 0.5 takes three: to the upper
    // right corner, to the lower right one, and from there to the middle of the bottom edge, where
    // the hand cuts it short.
    for (int i = 0; i < 5 && amount > kTurns[i]; ++i) {
        Vec2 end = kOutline[i + 1];
        if (amount < kTurns[i + 1]) {
            float angle = amount * 2 * kPi;
            Vec2 hand{std::sin(angle), std::cos(angle)};
            // Dividing by the longer component puts the end on the edge of the unit square: 0.2 of
            // a turn gives about (1, 0.66). vertex() stretches that to the rectangle, so the hand
            // passes the corners at the same amounts whatever the shape.
            end = Vec2{0.5f, 0.5f} + hand * (0.5f / std::max(std::abs(hand.x), std::abs(hand.y)));
        }
        corners[count++] = vertex({0.5f, 0.5f});
        corners[count++] = vertex(kOutline[i]);
        corners[count++] = vertex(end);
        // The painter takes four corners at a time, so the doubled end makes a triangle of them.
        corners[count++] = vertex(end);
    }
    painter.quads({corners, count}, sprite.texture.get());
}

}  // namespace engine
