#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Engine.h"

namespace engine {

struct PointerEvent;
struct WheelEvent;
class Platform;
class Stage;
struct Shown;

struct Touch {
    int finger = 0;
    Vec2 pixel, startPixel;  // in the window, from its lower left corner
    Vec2 local;              // in the space of the object that is told
    double heldFor = 0;      // the player's seconds since the finger came down
    bool isLost = false;     // something came between: nothing may come of it any more
};

// An area that takes touches. The topmost one under a finger has it, also when it does nothing with
// it or is disabled: it then shields what lies behind.
class TouchTarget : public Component {
public:
    // A mask that comes and goes while the game is busy. Nobody sees it, so a tap means what lies
    // behind.
    bool isUnseen = false;
    // A message that goes by itself: what she has tapped beneath it is the same to her afterwards.
    bool isPassing = false;
    // Nothing is spent, changed or lost by it: it closes its window, or opens another.
    bool isHarmless = false;

    virtual void onPress(const Touch&) {}
    virtual void onCross(bool /*isInside*/) {}  // the pressing finger left the area, or came back
    virtual void onRelease(const Touch&) {}     // follows every onPress, before onTap
    virtual void onTap(const Touch&) {}
    // After a second without moving; the touch is no tap any more if this returns true.
    virtual bool onLongPress(const Touch&) { return false; }

    // Asked when a finger has moved a little, here and then in those above, the nearest first. Who
    // takes the drag has the finger until it goes up, and the pressed target is released.
    virtual bool wantsDrag(Vec2 /*direction*/) const { return false; }
    virtual void onDragStart(const Touch&) {}
    virtual void onDrag(const Touch&) {}
    virtual void onDragEnd(const Touch&) {}

    // The mouse's wheel stands for a drag, where that scrolls: so many notches the way that the
    // finger would go.
    virtual bool wantsWheel() const { return false; }
    virtual void onWheel(Vec2 /*way*/) {}

    // Two fingers that both came down here or below: how much farther apart they are than before.
    virtual bool wantsPinch() const { return false; }
    virtual void onPinch(float /*factor*/, Vec2 /*localCentre*/) {}
};

// Turns what fingers do into taps, long presses, drags and pinches of the targets.
//
// Where she has just tapped, a press does nothing while what lies there is new to her: she meant
// what was there before. What she tapped first stays free for as long as it shows, and drags always
// work. New is what has come there within half a second, or while she went on tapping; but
// something harmless only until she has had its screen before her for half a second, now or
// earlier.
class Touches {
public:
    Touches(Platform& platform, Stage& stage);
    void update(const Tick& tick);
    void watch();  // once for each picture that she gets, when the stage has been gathered

    // What lies on this part looks as before and means something else.
    void renew(const Object& part);
    bool isTooSoon(Vec2 pixel);  // for a press there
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
    // Where she has just tapped: one place, or one for each thumb.
    struct Place {
        Vec2 pixel;
        Ref<TouchTarget> top;      // what lies there now
        Ref<TouchTarget> first;    // whose tap counted last, as long as it has lain there since
        double tapped;             // when she last did, whether it counted or not
        double repeated = kNever;  // when she last did so soon after the tap before
        // When something else came to lie there, since the last tap that counted.
        double changed = kNever, firstChanged = kNever;
    };
    struct Screen {
        Ref<const Object> object;
        bool isDialog;
        double seen = 0;  // seconds without a dialog over it
    };
    static constexpr double kNever = -1e9;
    void take(const PointerEvent& event);
    void turn(const WheelEvent& event);
    void press(Held& held);
    void move(Held& held, Vec2 to);
    void release(Held held, bool isCancelled);
    void letGo(Held& held);
    void lose(Held& held);
    enum class Through { Nothing, Masks, Messages };  // each the one before as well
    const Shown* topmost(Vec2 pixel, Through through) const;
    TouchTarget* seenAt(Vec2 pixel, const TouchTarget* tapped = nullptr) const;
    bool isKnown(const TouchTarget& target) const;
    Place* placeNear(Vec2 pixel);
    void noteTap(const Held& held, bool counts);
    bool pinch(Held& moved, Vec2 from);
    Touch in(const TouchTarget& target, const Held& held) const;

    Stage& mStage;
    std::vector<Held> mHeld;
    std::vector<Place> mPlaces;    // the last first
    std::vector<Screen> mScreens;  // all that are up, the last last
    Bag mBag;
};

}  // namespace engine
