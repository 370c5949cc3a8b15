/*
 * Follows each finger from its coming down to its lifting and decides what it means to the
 * targets. Pointer events enter through `take`, which keeps one `Held` per finger and passes it to
 * `press`, `move` and `release`; the wheel goes through `turn`, and time through `update`. Once
 * `hasMoved` or `isNoTap` is set for a finger, it stays set. Targets get their local coordinates
 * from the stage as last gathered, and their handlers may change what is held, so state is cleared
 * before they are called.
 */
#include "engine/ui/Touches.h"

#include <algorithm>

#include "engine/platform/Platform.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Ui.h"

namespace engine {
namespace {

constexpr double kLongPress = 1.0;    // seconds
constexpr float kDragStart = 0.011f;  // of the window's shorter side: a fingertip's tremble

// She has another picture before her than the present one.
bool isBlind() {
    return Ui::get().refusedFor() > 0;
}

// The nearest target, the given one included, that a question is answered with yes for.
template <class Asks>
TouchTarget* nearest(TouchTarget* target, Asks asks) {
    // Passes over disabled and unwilling targets and goes on upwards; a null target gives null.
    for (Object* o = target ? &target->object() : nullptr; o; o = o->parent()) {
        auto* here = o->get<TouchTarget>();
        if (here && here->isActive() && asks(*here)) return here;
    }
    return nullptr;
}

}  // namespace

Touches::Touches(Platform& platform, Stage& stage) : mStage(stage), mQuick(stage) {
    platform.pointer.on(mBag, [this](const PointerEvent& event) { take(event); });
    platform.wheel.on(mBag, [this](const WheelEvent& event) { turn(event); });
    // Whoever leaves the game with a finger on it means no tap, and its lifting may never be told.
    platform.paused.on(mBag, [this] {
        // `fingers` returns a copy, which this loop needs because `take` removes entries from
        // `mHeld`.
        for (const Finger& finger : fingers())
            take({PointerEvent::Cancel, finger.number, finger.pixel});
    });
}

std::vector<Touches::Finger> Touches::fingers() const {
    std::vector<Finger> all;
    for (const Held& held : mHeld) all.push_back({held.touch.finger, held.touch.pixel});
    return all;
}

TouchTarget* Touches::targetAt(Vec2 pixel) {
    // What happened earlier in this frame counts: a mask that has just come up shields at once.
    mStage.gather(Engine::get().root());
    const Shown* shown = topmostTarget(mStage, pixel, Through::Nothing);
    TouchTarget* target = shown ? shown->object->get<TouchTarget>() : nullptr;
    // An inert or disabled target on top gives null, not the next one behind it.
    return target && !shown->isInert && target->isActive() ? target : nullptr;
}

void Touches::open(const Object& screen, bool isDialog) {
    mQuick.open(screen, isDialog);
    if (isDialog) endBeneath(screen);
}

void Touches::noteTap(const Held& held, bool counts) {
    const Vec2 pixel = held.touch.pixel;
    // A finger that stayed put is judged by what was seen when it came down, one that moved by
    // what is seen where it is now.
    mQuick.noteTap(pixel, held.hasMoved ? mQuick.seenAt(pixel) : held.seen, held.touch.heldFor,
                   counts);
}

void Touches::endBeneath(const Object& shield) {
    if (mHeld.empty()) return;
    mStage.gather(Engine::get().root());
    // An object that doesn't show gets the size of the order as its place, behind every valid
    // index, and so counts as being in front.
    auto placeOf = [this](const Object& object) {
        const auto& order = mStage.order();
        return std::ranges::find(order, &object,
                                 [this](uint32_t at) { return mStage.shown()[at].object; }) -
               order.begin();
    };
    auto at = placeOf(shield);
    for (size_t i = 0; i < mHeld.size(); ++i) {
        Held& held = mHeld[i];
        if (!held.below || placeOf(held.below->object()) >= at) continue;
        // Has to come before `lose`, which sets `hasMoved` and would make `noteTap` look at the
        // pixel anew.
        if (!held.hasMoved) noteTap(held, false);
        lose(held);
    }
}

void Touches::lose(Held& held) {
    // Set before the handlers run, so that onDragEnd and onRelease are both told that the touch is
    // lost.
    held.touch.isLost = held.isNoTap = held.hasMoved = true;
    held.pinched = nullptr;
    Ref<TouchTarget> dragged = std::exchange(held.dragged, nullptr);
    if (dragged) dragged->onDragEnd(in(*dragged, held));
    letGo(held);
}

// If the target isn't among the shown objects, `local` stays at zero.
Touch Touches::in(const TouchTarget& target, const Held& held) const {
    Touch touch = held.touch;
    for (const Shown& shown : mStage.shown()) {
        if (shown.object == &target.object()) {
            mStage.toLocal(shown, touch.pixel, touch.local);
            break;
        }
    }
    return touch;
}

void Touches::take(const PointerEvent& event) {
    auto held = std::find_if(mHeld.begin(), mHeld.end(),
                             [&](const Held& h) { return h.touch.finger == event.finger; });
    if (event.kind == PointerEvent::Down) {
        if (held != mHeld.end()) return;
        Held added;
        added.touch = {event.finger, event.position, event.position, {}, 0};
        mHeld.push_back(added);
        press(mHeld.back());
        pressed.raise(event.position);
    } else if (held != mHeld.end()) {
        // A finger may lift elsewhere than it was last seen, so that last step is still handled as
        // a move.
        if (event.position != held->touch.pixel) move(*held, event.position);
        if (event.kind == PointerEvent::Move) return;
        // What it does may bring more events; it is no finger on the window any more.
        Held gone = *held;
        mHeld.erase(held);
        release(gone, event.kind == PointerEvent::Cancel);
        released.raise(event.position);
    }
}

void Touches::turn(const WheelEvent& event) {
    if (!mHeld.empty() || event.notches == Vec2{}) return;
    TouchTarget* below = targetAt(event.position);
    auto offer = [&](Vec2 way) {
        TouchTarget* target =
            nearest(below, [&](TouchTarget& t) { return t.wantsWheel() && t.wantsDrag(way); });
        if (!target) return false;
        target->onWheel(way);
        mQuick.forget();  // as after a drag
        return true;
    };
    // Most mice have one wheel. It moves sideways where nothing moves up and down.
    Vec2 notches = event.notches;
    // A turn of (0, 1) is first offered as (0, -1) and, if nobody takes it, as (1, 0).
    if (!offer(notches * -1) && std::abs(notches.y) > std::abs(notches.x)) offer({notches.y, 0});
}

void Touches::press(Held& held) {
    TouchTarget* target = targetAt(held.touch.pixel);
    bool isMeant = !mQuick.isTooSoon(held.touch.pixel, target) && !isBlind();
    held.seen = mQuick.seenAt(held.touch.pixel);
    if (!target) return;
    // Set even for a press that comes too soon: it can still become a drag or a pinch, but gets no
    // onPress and no tap.
    held.below = target;
    held.pinched = nearest(target, [](TouchTarget& t) { return t.wantsPinch(); });
    if (!isMeant) return;
    held.pressed = target;
    target->onPress(in(*target, held));
}

void Touches::letGo(Held& held) {
    if (!held.pressed) return;
    Ref<TouchTarget> target = held.pressed;
    // Cleared first, so that a handler that leads back here doesn't get a second onRelease.
    held.pressed = nullptr;
    target->onRelease(in(*target, held));
}

void Touches::move(Held& held, Vec2 to) {
    Vec2 from = std::exchange(held.touch.pixel, to);
    if (pinch(held, from)) return;
    if (held.dragged) {
        held.dragged->onDrag(in(*held.dragged, held));
        return;
    }
    if (held.pressed) {
        bool isOutside = !held.pressed->object().rect().contains(in(*held.pressed, held).local);
        if (std::exchange(held.isOutside, isOutside) != isOutside)
            held.pressed->onCross(!isOutside);
    }
    Vec2 way = to - held.touch.startPixel;
    // With a shorter side of 1080 pixels, the finger has to go 0.011 * 1080 = 11.88 pixels from
    // its start.
    if (held.hasMoved || length(way) < kDragStart * mStage.shorterSide()) return;
    held.hasMoved = true;
    TouchTarget* target =
        nearest(held.below.get(), [&](TouchTarget& t) { return t.wantsDrag(way); });
    // With no taker, the target stays pressed and can still be tapped, but this finger is not
    // offered as a drag again.
    if (!target) return;
    // It follows the latest finger alone, or it would leap to and fro between two.
    for (Held& other : mHeld) {
        if (other.dragged == target) other.dragged = nullptr;
    }
    held.dragged = target;
    // A target that takes the drag of its own press stays pressed; its onRelease then follows
    // onDragEnd.
    if (held.pressed != target) letGo(held);
    held.isNoTap = true;
    // Asked again because onRelease has run in between: if it led to `endBeneath`, the drag is
    // already gone.
    if (held.dragged) held.dragged->onDragStart(in(*held.dragged, held));
}

// Compares the distance to the other finger before and after this step: from 100 to 110 pixels
// gives a factor of 1.1. Returning true keeps the step from counting as a drag.
bool Touches::pinch(Held& moved, Vec2 from) {
    if (!moved.pinched) return false;
    for (Held& other : mHeld) {
        if (&other == &moved || !(other.pinched == moved.pinched)) continue;
        float before = length(from - other.touch.pixel),
              now = length(moved.touch.pixel - other.touch.pixel);
        moved.isNoTap = other.isNoTap = true;
        // A copy of the touch, moved to the middle between the fingers, lets `in` work out the
        // local centre.
        Held centre = moved;
        centre.touch.pixel = (moved.touch.pixel + other.touch.pixel) * 0.5f;
        // Distances of a pixel or less are left out, as the factor would leap or divide by zero.
        if (before > 1 && now > 1) {
            moved.pinched->onPinch(now / before, in(*moved.pinched, centre).local);
        }
        return true;
    }
    return false;
}

void Touches::release(Held held, bool isCancelled) {
    if (isCancelled) return lose(held);
    if (held.dragged) {
        held.dragged->onDragEnd(in(*held.dragged, held));
        mQuick.noteDrag(held.touch.startPixel, held.touch.pixel);
    }
    Ref<TouchTarget> target = held.pressed;
    letGo(held);
    if (held.isNoTap) return;
    // Gathers again after onRelease, so a tap needs the pressed target to be on top still.
    TouchTarget* top = targetAt(held.touch.pixel);
    bool isTap = target && target == top && !isBlind();
    // Noted before onTap, which may change what shows. A tap on a mask or passing message is noted
    // as not counting, yet onTap still follows.
    noteTap(held, isTap && !target->isUnseen && !target->isPassing);
    if (isTap) target->onTap(in(*target, held));
}

void Touches::update(const Tick& tick) {
    mQuick.pass(tick.unscaled);
    for (size_t i = 0; i < mHeld.size(); ++i) {
        Held& held = mHeld[i];
        double before = held.touch.heldFor;
        held.touch.heldFor += tick.unscaled;
        // True in the frame that crosses the limit, such as from 0.9 to 1.1. The small margin lets
        // in sums of frame times that fall just short of 1.
        if (before < kLongPress && held.touch.heldFor >= kLongPress - 1e-6 && held.pressed &&
            !held.hasMoved && !held.isNoTap && !isBlind()) {
            held.isNoTap = held.pressed->onLongPress(in(*held.pressed, held));
        }
    }
}

}  // namespace engine
