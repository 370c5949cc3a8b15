#pragma once

#include <vector>

#include "engine/core/Engine.h"
#include "engine/ui/QuickTaps.h"

namespace engine {

struct PointerEvent;
struct WheelEvent;
class Platform;
class Stage;

// Turns what fingers do into taps, long presses, drags and pinches of the targets.
// A press that comes too soon (see QuickTaps) does nothing.
class Touches {
public:
    Touches(Platform& platform, Stage& stage);
    void update(const Tick& tick);

    // See QuickTaps.
    void watch() { mQuick.watch(); }
    void renew(const Object& part) { mQuick.renew(part); }
    bool isTooSoon(Vec2 pixel) { return mQuick.isTooSoon(pixel, targetAt(pixel)); }

    // A mask or a dialog has come up: the touches of what lies beneath are lost.
    void endBeneath(const Object& shield);
    // A screen has come up, and may cover the others as a dialog does.
    void open(const Object& screen, bool isDialog);

    // The fingers on the window now, the first first; for effects that follow them wherever they
    // are.
    struct Finger {
        int number;
        Vec2 pixel;
    };
    std::vector<Finger> fingers() const;
    Signal<Vec2> pressed, released;  // any finger anywhere, in pixels

    // What a finger on this pixel would press, by what shows now; null for none.
    TouchTarget* targetAt(Vec2 pixel);

private:
    struct Held {
        Touch touch;
        Ref<TouchTarget> below;    // the finger came down on it
        Ref<TouchTarget> seen;     // the same for her, who sees no masks
        Ref<TouchTarget> pressed;  // it has been told so, and not yet of the release
        Ref<TouchTarget> dragged, pinched;
        bool isOutside = false, hasMoved = false, isNoTap = false;
    };
    void take(const PointerEvent& event);
    void turn(const WheelEvent& event);
    void press(Held& held);
    void move(Held& held, Vec2 to);
    void release(Held held, bool isCancelled);
    void letGo(Held& held);
    void lose(Held& held);
    void noteTap(const Held& held, bool counts);
    bool pinch(Held& moved, Vec2 from);
    Touch in(const TouchTarget& target, const Held& held) const;

    Stage& mStage;
    std::vector<Held> mHeld;
    QuickTaps mQuick;
    Bag mBag;
};

}  // namespace engine
