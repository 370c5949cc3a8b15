#pragma once

#include "engine/core/Component.h"

namespace engine {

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

// What a finger passes through on its way down: each also what the one before does.
enum class Through { Nothing, Masks, Messages };
// The first that takes a touch there, by the stage as it was last gathered; null for none.
const Shown* topmostTarget(const Stage& stage, Vec2 pixel, Through through);

}  // namespace engine
