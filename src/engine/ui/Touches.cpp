#include "engine/ui/Touches.h"

#include <algorithm>

#include "engine/platform/Platform.h"
#include "engine/ui/Stage.h"
#include "engine/ui/Ui.h"

namespace engine {
namespace {

constexpr double kLongPress = 1.0;    // seconds
constexpr float kDragStart = 0.011f;  // of the window's shorter side: a fingertip's tremble
constexpr float kSamePlace = 0.08f;   // likewise: where quick taps fall
constexpr double kTooSoon = 0.5;      // seconds that she needs to see what has come there
constexpr double kGlance = 0.2;       // and what was there before; no second half of a double tap
constexpr double kOtherThumb = 0.2;   // by then, one finger alone can't be elsewhere
constexpr double kSeries = 1.5;       // and at most, however long she goes on tapping

// She has another picture before her than the present one.
bool isBlind() {
    return Ui::get().refusedFor() > 0;
}

float shorterSide(const Stage& stage) {
    return std::min(stage.screen.x, stage.screen.y);
}

// The nearest target, the given one included, that a question is answered with yes for.
template <class Asks>
TouchTarget* nearest(TouchTarget* target, Asks asks) {
    for (Object* o = target ? &target->object() : nullptr; o; o = o->parent()) {
        auto* here = o->get<TouchTarget>();
        if (here && here->isActive() && asks(*here)) return here;
    }
    return nullptr;
}

}  // namespace

Touches::Touches(Platform& platform, Stage& stage) : mStage(stage) {
    platform.pointer.on(mBag, [this](const PointerEvent& event) { take(event); });
    platform.wheel.on(mBag, [this](const WheelEvent& event) { turn(event); });
    // Whoever leaves the game with a finger on it means no tap, and its lifting may never be told.
    platform.paused.on(mBag, [this] {
        for (const Finger& finger : fingers())
            take({PointerEvent::Cancel, finger.number, finger.pixel});
    });
}

std::vector<Touches::Finger> Touches::fingers() const {
    std::vector<Finger> all;
    for (const Held& held : mHeld) all.push_back({held.touch.finger, held.touch.pixel});
    return all;
}

const Shown* Touches::topmost(Vec2 pixel, Through through) const {
    auto isThrough = [through](const TouchTarget& target) {
        return (target.isUnseen && through >= Through::Masks) ||
               (target.isPassing && through >= Through::Messages);
    };
    const auto& order = mStage.order();
    for (size_t i = order.size(); i-- > 0;) {
        const Shown& shown = mStage.shown()[order[i]];
        if (!shown.takesTouches) continue;
        auto* target = shown.object->get<TouchTarget>();
        Vec2 local;
        if (!target || isThrough(*target) || !mStage.toLocal(shown, pixel, local) ||
            !shown.rect.contains(local) || mStage.isCut(shown, pixel)) {
            continue;
        }
        return &shown;
    }
    return nullptr;
}

TouchTarget* Touches::targetAt(Vec2 pixel) {
    // What happened earlier in this frame counts: a mask that has just come up shields at once.
    mStage.gather(Engine::get().root());
    const Shown* shown = topmost(pixel, Through::Nothing);
    TouchTarget* target = shown ? shown->object->get<TouchTarget>() : nullptr;
    return target && !shown->isInert && target->isActive() ? target : nullptr;
}

// --- quick taps ---

TouchTarget* Touches::seenAt(Vec2 pixel, const TouchTarget* tapped) const {
    auto top = [&](Through through) {
        const Shown* shown = topmost(pixel, through);
        return shown ? shown->object->get<TouchTarget>() : nullptr;
    };
    TouchTarget* seen = top(Through::Masks);
    if (!tapped || !seen || !seen->isPassing) return seen;
    TouchTarget* beneath = top(Through::Messages);
    return beneath == tapped ? beneath : seen;
}

void Touches::watch() {
    for (Place& place : mPlaces) {
        TouchTarget* top = seenAt(place.pixel, place.first.get());
        if (place.top == top) continue;
        place.top = top;
        place.first = nullptr;
        place.changed = Engine::get().unscaledTime();
        if (place.firstChanged == kNever) place.firstChanged = place.changed;
    }
}

void Touches::renew(const Object& part) {
    for (Place& place : mPlaces) {
        if (place.top && place.top->object().isWithin(part)) place.top = place.first = nullptr;
    }
    for (Screen& screen : mScreens) {
        if (screen.object && screen.object->isWithin(part)) screen.seen = 0;
    }
}

void Touches::open(const Object& screen, bool isDialog) {
    std::erase_if(mScreens, [&](const Screen& other) { return other.object == &screen; });
    mScreens.push_back({&screen, isDialog});
    renew(screen);
    if (isDialog) endBeneath(screen);
}

bool Touches::isKnown(const TouchTarget& target) const {
    return std::ranges::any_of(mScreens, [&](const Screen& screen) {
        return screen.seen > kTooSoon - 1e-6 && screen.object &&
               target.object().isWithin(*screen.object);
    });
}

Touches::Place* Touches::placeNear(Vec2 pixel) {
    auto found = std::ranges::find_if(mPlaces, [&](const Place& place) {
        return length(pixel - place.pixel) <= kSamePlace * shorterSide(mStage);
    });
    return found == mPlaces.end() ? nullptr : &*found;
}

bool Touches::isTooSoon(Vec2 pixel) {
    const Place* place = placeNear(pixel);
    if (!place) return false;
    TouchTarget* target = targetAt(pixel);
    watch();
    if (target && place->first == target) return false;
    const Engine& engine = Engine::get();
    // On a slow machine, she gets the picture a frame late, and her tap waits for the next one.
    double late = std::max(0.0, engine.tick().unscaled - 1.0 / engine.targetFrameRate);
    double now = engine.unscaledTime(), age = now - 2 * late - place->changed;
    if (target && target->isHarmless && isKnown(*target)) return age < kGlance;
    return age < kTooSoon ||
           (now - place->repeated < kTooSoon && now - place->firstChanged < kSeries);
}

void Touches::noteTap(const Held& held, bool counts) {
    Vec2 pixel = held.touch.pixel;
    double now = Engine::get().unscaledTime();
    Place* place = placeNear(pixel);
    if (place && !counts) {
        watch();
        place->pixel = pixel;
        place->top = seenAt(pixel, place->first.get());
        if (now - place->tapped < kTooSoon) place->repeated = now;
        place->tapped = now;
        return;
    }
    // What another finger has tapped beside this one may be repeated as well.
    double down = now - held.touch.heldFor;
    std::erase_if(mPlaces, [&](const Place& other) {
        return &other == place || other.tapped < down - kOtherThumb;
    });
    Ref<TouchTarget> meant = held.hasMoved ? seenAt(pixel) : held.seen;
    mPlaces.insert(mPlaces.begin(), {pixel, meant, meant, now});
    watch();  // it may have given way to something else since
}

// --- fingers ---

void Touches::endBeneath(const Object& shield) {
    if (mHeld.empty()) return;
    mStage.gather(Engine::get().root());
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
        if (!held.hasMoved) noteTap(held, false);
        lose(held);
    }
}

void Touches::lose(Held& held) {
    held.touch.isLost = held.isNoTap = held.hasMoved = true;
    held.pinched = nullptr;
    Ref<TouchTarget> dragged = std::exchange(held.dragged, nullptr);
    if (dragged) dragged->onDragEnd(in(*dragged, held));
    letGo(held);
}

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
        mPlaces.clear();  // as after a drag
        return true;
    };
    // Most mice have one wheel. It moves sideways where nothing moves up and down.
    Vec2 notches = event.notches;
    if (!offer(notches * -1) && std::abs(notches.y) > std::abs(notches.x)) offer({notches.y, 0});
}

void Touches::press(Held& held) {
    bool isMeant = !isTooSoon(held.touch.pixel) && !isBlind();
    TouchTarget* target = targetAt(held.touch.pixel);
    held.seen = seenAt(held.touch.pixel);
    if (!target) return;
    held.below = target;
    held.pinched = nearest(target, [](TouchTarget& t) { return t.wantsPinch(); });
    if (!isMeant) return;
    held.pressed = target;
    target->onPress(in(*target, held));
}

void Touches::letGo(Held& held) {
    if (!held.pressed) return;
    Ref<TouchTarget> target = held.pressed;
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
    if (held.hasMoved || length(way) < kDragStart * shorterSide(mStage)) return;
    held.hasMoved = true;
    TouchTarget* target =
        nearest(held.below.get(), [&](TouchTarget& t) { return t.wantsDrag(way); });
    if (!target) return;
    held.dragged = target;
    if (held.pressed != target) letGo(held);
    held.isNoTap = true;
    if (held.dragged) held.dragged->onDragStart(in(*held.dragged, held));
}

bool Touches::pinch(Held& moved, Vec2 from) {
    if (!moved.pinched) return false;
    for (Held& other : mHeld) {
        if (&other == &moved || !(other.pinched == moved.pinched)) continue;
        float before = length(from - other.touch.pixel),
              now = length(moved.touch.pixel - other.touch.pixel);
        moved.isNoTap = other.isNoTap = true;
        Held centre = moved;
        centre.touch.pixel = (moved.touch.pixel + other.touch.pixel) * 0.5f;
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
        // Whatever she has scrolled to the place of her last tap isn't new to her.
        Vec2 way = held.touch.pixel - held.touch.startPixel;
        if (length(way) > kSamePlace * shorterSide(mStage)) mPlaces.clear();
    }
    Ref<TouchTarget> target = held.pressed;
    letGo(held);
    if (held.isNoTap) return;
    TouchTarget* top = targetAt(held.touch.pixel);
    bool isTap = target && target == top && !isBlind();
    noteTap(held, isTap && !target->isUnseen && !target->isPassing);
    if (isTap) target->onTap(in(*target, held));
}

void Touches::update(const Tick& tick) {
    std::erase_if(mScreens, [](const Screen& s) { return !s.object || !s.object->isActive(); });
    for (size_t i = mScreens.size(); i-- > 0;) {
        mScreens[i].seen += tick.unscaled;
        if (mScreens[i].isDialog) break;
    }
    for (size_t i = 0; i < mHeld.size(); ++i) {
        Held& held = mHeld[i];
        double before = held.touch.heldFor;
        held.touch.heldFor += tick.unscaled;
        if (before < kLongPress && held.touch.heldFor >= kLongPress - 1e-6 && held.pressed &&
            !held.hasMoved && !held.isNoTap && !isBlind()) {
            held.isNoTap = held.pressed->onLongPress(in(*held.pressed, held));
        }
    }
}

}  // namespace engine
