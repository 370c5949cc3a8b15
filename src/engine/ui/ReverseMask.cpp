/*
 * Paints a colour around a hole and blocks touches with four shields around an opening. Both split
 * the rectangle with around(), but by different holes: painting leaves out mPlace, the shields
 * only its overlap with the followed object, and only if touches may pass. follow() keeps mPlace
 * up to date for both.
 */
#include "engine/ui/ReverseMask.h"

#include "engine/core/Object.h"
#include "engine/gfx/Material.h"
#include "engine/gfx/Sprites.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

namespace engine {

namespace {

// What is left of `whole`: below, above, left and right of the hole.
std::array<Rect, 4> around(const Rect& whole, Rect hole) {
    hole = intersection(whole, hole);
    // Without a hole inside, the first part is everything and the other three stay empty.
    if (hole.w <= 0 || hole.h <= 0) return {whole};
    return {{{whole.x, whole.y, whole.w, hole.y - whole.y},
             {whole.x, hole.top(), whole.w, whole.top() - hole.top()},
             {whole.x, hole.y, hole.x - whole.x, hole.h},
             {hole.right(), hole.y, whole.right() - hole.right(), hole.h}}};
}

}  // namespace

Rect placeOnSheet(const Object& object) {
    Matrix toAbove, toSheet;
    for (const Object* at = &object; at; at = at->parent()) {
        // Overwritten at each canvas on the way up, so the outermost wins. Its own toParent()
        // isn't in it yet, which leaves the result in that canvas's units.
        if (at->get<Canvas>()) toSheet = toAbove;
        toAbove = at->toParent() * toAbove;
    }
    Rect own = object.rect();
    Vec2 a = toSheet.apply(Vec2{own.x, own.y}), b = toSheet.apply(Vec2{own.right(), own.top()});
    // Keeps the size positive when something above is mirrored.
    return {std::min(a.x, b.x), std::min(a.y, b.y), std::abs(b.x - a.x), std::abs(b.y - a.y)};
}

void ReverseMask::onCreate() {
    for (Object*& shield : mShields) shield = &object().add("shield").add<TouchArea>().object();
}

void ReverseMask::setHole(Hole hole) {
    hasHole = true;
    mHole = std::move(hole);
    mPlace = mHole.place;
    follow();
    if (mHole.shape && !mInverse) {
        mInverse = std::make_shared<Material>(
            "vec4 shade(vec2 uv, vec4 color) { return color * (1.0 - texture(picture, uv).a); }");
    }
}

void ReverseMask::follow() {
    if (!hasHole || !mHole.follows) return;
    Rect target = placeOnSheet(*mHole.follows);
    const Rect& own = mHole.place;
    // A place of {-50, -20, 100, 40} and a target centred at (300, 200) give {250, 180, 100, 40}.
    mPlace = mHole.fitsTarget
                 ? target
                 : Rect{own.x + target.center().x, own.y + target.center().y, own.w, own.h};
}

void ReverseMask::onArrange(DrawState&) {
    bool passes = hasHole && mHole.passesTouches && mHole.follows && mHole.follows->isActive();
    // Empty unless touches may pass; the first shield then covers everything.
    Rect open = passes ? intersection(mPlace, placeOnSheet(*mHole.follows)) : Rect{};
    auto parts = around(object().rect(), open);
    for (size_t i = 0; i < parts.size(); ++i) {
        mShields[i]->setSize(parts[i].size());
        mShields[i]->setLocalPosition(parts[i].center());
    }
}

void ReverseMask::onPaint(Painter& painter, const Rect& rect) {
    if (color.a <= 0) return;
    for (const Rect& part : around(rect, hasHole ? mPlace : Rect{})) {
        if (part.w > 0 && part.h > 0) drawRect(painter, part, color);
    }
    if (!hasHole || !mHole.shape) return;
    // The parts above left out the hole's whole rectangle; this fills in what lies outside the
    // shape.
    painter.setMaterial(mInverse.get());
    drawSprite(painter, *mHole.shape, mPlace, color);
    painter.setMaterial(nullptr);
}

}  // namespace engine
