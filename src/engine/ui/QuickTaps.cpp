#include "engine/ui/QuickTaps.h"

#include <algorithm>

#include "engine/core/Engine.h"
#include "engine/ui/Stage.h"

namespace engine {
namespace {

constexpr float kSamePlace = 0.08f;  // of the window's shorter side: where quick taps fall
constexpr double kTooSoon = 0.5;     // seconds that she needs to see what has come there
constexpr double kGlance = 0.2;      // and what was there before; no second half of a double tap
constexpr double kOtherThumb = 0.2;  // by then, one finger alone can't be elsewhere
constexpr double kSeries = 1.5;      // and at most, however long she goes on tapping

}  // namespace

TouchTarget* QuickTaps::seenAt(Vec2 pixel, const TouchTarget* tapped) const {
    auto top = [&](Through through) {
        const Shown* shown = topmostTarget(mStage, pixel, through);
        return shown ? shown->object->get<TouchTarget>() : nullptr;
    };
    TouchTarget* seen = top(Through::Masks);
    if (!tapped || !seen || !seen->isPassing) return seen;
    TouchTarget* beneath = top(Through::Messages);
    return beneath == tapped ? beneath : seen;
}

void QuickTaps::watch() {
    for (Place& place : mPlaces) {
        TouchTarget* top = seenAt(place.pixel, place.first.get());
        if (place.top == top) continue;
        place.top = top;
        place.first = nullptr;
        place.changed = Engine::get().unscaledTime();
        if (place.firstChanged == kNever) place.firstChanged = place.changed;
    }
}

void QuickTaps::renew(const Object& part) {
    for (Place& place : mPlaces) {
        if (place.top && place.top->object().isWithin(part)) place.top = place.first = nullptr;
    }
    for (Screen& screen : mScreens) {
        if (screen.object && screen.object->isWithin(part)) screen.seen = 0;
    }
}

void QuickTaps::open(const Object& screen, bool isDialog) {
    std::erase_if(mScreens, [&](const Screen& other) { return other.object == &screen; });
    mScreens.push_back({&screen, isDialog});
    renew(screen);
}

bool QuickTaps::isKnown(const TouchTarget& target) const {
    return std::ranges::any_of(mScreens, [&](const Screen& screen) {
        return screen.seen > kTooSoon - 1e-6 && screen.object &&
               target.object().isWithin(*screen.object);
    });
}

QuickTaps::Place* QuickTaps::placeNear(Vec2 pixel) {
    auto found = std::ranges::find_if(mPlaces, [&](const Place& place) {
        return length(pixel - place.pixel) <= kSamePlace * mStage.shorterSide();
    });
    return found == mPlaces.end() ? nullptr : &*found;
}

bool QuickTaps::isTooSoon(Vec2 pixel, const TouchTarget* target) {
    const Place* place = placeNear(pixel);
    if (!place) return false;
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

void QuickTaps::noteTap(Vec2 pixel, Ref<TouchTarget> seen, double heldFor, bool counts) {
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
    std::erase_if(mPlaces, [&](const Place& other) {
        return &other == place || other.tapped < now - heldFor - kOtherThumb;
    });
    mPlaces.insert(mPlaces.begin(), {pixel, seen, seen, now});
    watch();  // it may have given way to something else since
}

void QuickTaps::noteDrag(Vec2 from, Vec2 to) {
    if (length(to - from) > kSamePlace * mStage.shorterSide()) mPlaces.clear();
}

void QuickTaps::pass(double time) {
    std::erase_if(mScreens, [](const Screen& s) { return !s.object || !s.object->isActive(); });
    for (size_t i = mScreens.size(); i-- > 0;) {
        mScreens[i].seen += time;
        if (mScreens[i].isDialog) break;
    }
}

}  // namespace engine
