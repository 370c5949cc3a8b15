#pragma once

#include <functional>
#include <string>

#include "base/Game.h"
#include "engine/core/Object.h"

namespace game {

// One state of the tutorial's overlay. Places are those of a canvas of 1920×1080, from its middle.
struct ArgumentScreenTutorial {
    enum CursorDir { NONE = 0, DOWN = 2, UP = 8 };  // where the cursor points

    bool isViewUnmask = false, isViewCursor = false, isMessage = false;
    bool isSetMaskColor = false;  // else the mask keeps its colour
    bool isSkipBtnOff = false;
    Ref<Object> RectTransformUnmask;  // the cut-out fits this
    bool Square = false;              // and not in the shape of its picture
    Vec2 Position, Size;              // of the cut-out without a target
    CursorDir cursorDir = DOWN;
    std::string Message;
    int32_t MessageVessamorID = 0;
    std::function<void()> NextAction;  // of a tap on the whole message
    Color MaskColor{0, 0, 0, 0.5f};

    // The control in a cut-out without a target, and where its middle is at 16:9. The cut-out moves
    // with it, and nothing else can be touched through it.
    Ref<Object> control;
    Vec2 controlPosition;
};

// For the overlay while it is open.
struct ScreenTutorialUpdateEvent {
    ArgumentScreenTutorial param;
};

}  // namespace game
