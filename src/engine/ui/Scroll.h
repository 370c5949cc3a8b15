#pragma once

#include "engine/core/Signal.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

// Lets a finger move its content, an object below it that is larger than itself. Put a Clip beside
// it.
class ScrollView : public TouchTarget {
public:
    enum class Axis { Vertical, Horizontal, Both };
    Axis axis = Axis::Vertical;
    bool isElastic = true;  // may be drawn past its ends and comes back
    Ref<Object> content;    // the first child, if not set

    // How far it is scrolled along each axis, from 0 at the left or bottom to 1 at the right or
    // top.
    Vec2 position();
    void setPosition(Vec2 position);
    void toTop() { setPosition({0, 1}); }
    void stop() { mSpeed = mGlide = {}; }
    bool isMoving() const { return mIsDragged || mSpeed != Vec2{} || mGlide != Vec2{}; }
    // The part of the content that shows, as fractions; for scroll bars.
    Vec2 visiblePart();

    Signal<> dragStarted, dragged, dragEnded;

    bool wantsDrag(Vec2 way) const override;
    void onPress(const Touch&) override { stop(); }
    void onDragStart(const Touch& touch) override;
    void onDrag(const Touch& touch) override;
    void onDragEnd(const Touch& touch) override;
    bool wantsWheel() const override { return true; }
    void onWheel(Vec2 way) override;
    void onUpdate(const Tick& tick) override;

private:
    Object* body();
    // Where the content's lower left corner may be, seen from the view's: from `low` to `high`.
    void range(Vec2& low, Vec2& high);
    Vec2 corner();
    void setCorner(Vec2 corner);

    Vec2 mSpeed, mGrip, mLast;  // units a second; the corner and the finger when the drag began
    Vec2 mGlide;                // what is left of the way that the wheel has asked for
    bool mIsDragged = false;
};

// Shows where a scroll view stands, as a thumb inside its own rectangle, and fades while it rests.
class ScrollBar : public Component {
public:
    Ref<ScrollView> view;
    Ref<Object> thumb;
    bool isHorizontal = false;

    void onArrange(DrawState& state) override;
};

}  // namespace engine
