/*
 * Moves content inside a view by drag, wheel and momentum, and fits a bar's thumb to it. It all
 * works on the content's lower left corner, seen from the view's: corner() reads it, range() gives
 * its limits, setCorner() writes it. A drag writes it at once and leaves a speed in mSpeed, the
 * wheel leaves a way in mGlide, and onUpdate() works both off frame by frame. range() and corner()
 * need a body(), so callers check for one first.
 */
#include "engine/ui/Scroll.h"

#include <algorithm>

#include "engine/core/Object.h"
#include "engine/core/Routine.h"
#include "engine/ui/Stage.h"

namespace engine {
namespace {

constexpr float kSlowDown = 0.135f;  // of the speed is left after a second
constexpr float kComeBack = 12;      // of the way past an end, a second
constexpr float kPastEnd = 0.5f;     // of a finger's way, past an end
constexpr float kRest = 12;          // units a second that count as standing still
constexpr float kNotch = 140;        // units a notch of the wheel, in a view with room for that
constexpr float kGlide = 14;         // of the wheel's way, a second
constexpr float kShortestThumb = 32;

// Where `at` stands between two ends; `fixed` where there is no room between them.
float fraction(float at, float low, float high, float fixed) {
    return high - low > 0.01f ? std::clamp((at - low) / (high - low), 0.f, 1.f) : fixed;
}

}  // namespace

Object* ScrollView::body() {
    if (!content && object().childCount() > 0) content = &object().child(0);
    return content.get();
}

void ScrollView::range(Vec2& low, Vec2& high) {
    Vec2 view = object().size(), held = body()->size();
    // Content smaller than the view stays at its top left.
    high.x = 0;
    low.x = std::min(0.f, view.x - held.x);
    // y runs upwards: in a view of 400, content of 1000 goes from -600, showing its top, to 0,
    // showing its bottom. Content of 300 gets 100 for both ends.
    low.y = view.y - held.y;
    high.y = std::max(0.f, low.y);
}

Vec2 ScrollView::corner() {
    Object& held = *body();
    return held.localPosition().xy() + Vec2{held.rect().x, held.rect().y} -
           Vec2{object().rect().x, object().rect().y};
}

void ScrollView::setCorner(Vec2 corner) {
    Object& held = *body();
    Vec2 now = held.localPosition().xy();
    // Shifts the local position by the difference, so it doesn't matter where in the content its
    // origin lies.
    Vec2 to = now + corner - this->corner();
    if (axis == Axis::Vertical) to.x = now.x;
    if (axis == Axis::Horizontal) to.y = now.y;
    held.setLocalPosition({to, held.z});
}

Vec2 ScrollView::position() {
    if (!body()) return {0, 1};
    Vec2 low, high, at = corner();
    range(low, high);
    // (0, 1) is the top left. The fixed values give that corner too where there is no room to
    // scroll.
    return {1 - fraction(at.x, low.x, high.x, 1), 1 - fraction(at.y, low.y, high.y, 0)};
}

void ScrollView::setPosition(Vec2 position) {
    if (!body()) return;
    stop();
    Vec2 low, high;
    range(low, high);
    setCorner({lerp(high.x, low.x, position.x), lerp(high.y, low.y, position.y)});
}

Vec2 ScrollView::visiblePart() {
    if (!body()) return {1, 1};
    Vec2 view = object().size(), held = body()->size();
    return {std::min(1.f, view.x / std::max(held.x, 1.f)),
            std::min(1.f, view.y / std::max(held.y, 1.f))};
}

bool ScrollView::wantsDrag(Vec2 way) const {
    if (axis == Axis::Both) return true;
    // An exact diagonal counts as vertical.
    return (std::abs(way.y) >= std::abs(way.x)) == (axis == Axis::Vertical);
}

void ScrollView::onDragStart(const Touch& touch) {
    if (!body()) return;
    mIsDragged = true;
    stop();
    mGrip = corner() - touch.local;
    mLast = corner();
    dragStarted.raise();
}

void ScrollView::onDrag(const Touch& touch) {
    if (!body()) return;
    Vec2 low, high, to = touch.local + mGrip;
    range(low, high);
    auto hold = [&](float at, float from, float until) {
        float inside = std::clamp(at, from, until);
        // A finger 40 units past an end takes the content 20 past it.
        return isElastic ? inside + (at - inside) * kPastEnd : inside;
    };
    setCorner({hold(to.x, low.x, high.x), hold(to.y, low.y, high.y)});
    dragged.raise();
}

void ScrollView::onDragEnd(const Touch& touch) {
    mIsDragged = false;
    if (touch.isLost) stop();
    dragEnded.raise();
}

void ScrollView::onWheel(Vec2 way) {
    if (!body()) return;
    Vec2 low, high, at = corner(), view = object().size();
    range(low, high);
    // What is left of earlier notches is added, so quick ones build up. A view 200 wide moves by
    // 100 a notch.
    Vec2 to = at + mGlide + way * Vec2{std::min(kNotch, view.x / 2), std::min(kNotch, view.y / 2)};
    mSpeed = {};
    mGlide = Vec2{std::clamp(to.x, low.x, high.x), std::clamp(to.y, low.y, high.y)} - at;
}

void ScrollView::onUpdate(const Tick& tick) {
    if (!body() || tick.unscaled <= 0) return;
    auto dt = static_cast<float>(tick.unscaled);
    if (mIsDragged) {
        // The speed to go on with is the finger's over the last few frames.
        Vec2 now = corner();
        // The old speed halves in each frame, so a finger that rests before it lifts leaves hardly
        // any.
        mSpeed = lerp(mSpeed, (now - mLast) * (1 / dt), 0.5f);
        mLast = now;
        return;
    }
    if (mGlide != Vec2{}) {
        // The last unit goes in one step, as shares of the rest would only creep towards zero.
        Vec2 step = length(mGlide) < 1 ? mGlide : mGlide * std::min(1.f, kGlide * dt);
        mGlide = mGlide - step;
        setCorner(corner() + step);
    }
    Vec2 low, high, at = corner();
    range(low, high);
    auto go = [&](float from, float start, float end, float& speed) {
        float inside = std::clamp(from, start, end);
        // The range is new in each frame, so this also brings back content that has shrunk.
        if (std::abs(from - inside) > 0.5f) {
            speed = 0;
            return isElastic ? lerp(from, inside, std::min(1.f, kComeBack * dt)) : inside;
        }
        if (speed == 0) return inside;
        float to = from + speed * dt;
        // The power makes this independent of the frame rate: 1000 becomes 135 after a second.
        speed *= std::pow(kSlowDown, dt);
        if (std::abs(speed) < kRest || (!isElastic && to != std::clamp(to, start, end))) speed = 0;
        return isElastic ? to : std::clamp(to, start, end);
    };
    Vec2 to{go(at.x, low.x, high.x, mSpeed.x), go(at.y, low.y, high.y, mSpeed.y)};
    if (to != at) setCorner(to);
}

void ScrollBar::onArrange(DrawState& state) {
    if (!view || !thumb) return;
    Vec2 part = view->visiblePart(), at = view->position();
    float length = isHorizontal ? part.x : part.y, place = isHorizontal ? at.x : at.y;
    if (length >= 1) state.alpha = 0;
    float room = isHorizontal ? object().size().x : object().size().y;
    // In a bar of 320 the thumb takes at least 0.1; one of 32 or less it fills.
    length = std::max(length, kShortestThumb / std::max(room, kShortestThumb));
    // The place runs over what the thumb leaves free: a length of 0.4 at 0.5 reaches from 0.3 to
    // 0.7.
    float from = (1 - length) * place;
    thumb->layout.anchorMin = isHorizontal ? Vec2{from, 0} : Vec2{0, from};
    thumb->layout.anchorMax = isHorizontal ? Vec2{from + length, 1} : Vec2{1, from + length};
    thumb->layout.position = {};
    thumb->layout.size = {};
}

}  // namespace engine
