#pragma once

#include <optional>
#include <set>
#include <string>
#include <vector>

#include "engine/core/Engine.h"
#include "engine/core/Math.h"
#include "engine/platform/HeldKeys.h"

union SDL_Event;

namespace engine {

// A finger or the mouse, in pixels from the lower left corner of the window.
struct PointerEvent {
    enum Kind { Down, Move, Up, Cancel } kind;
    int finger;  // the mouse is finger 0
    Vec2 position;
};

// The mouse's wheel, in notches or parts of one: x to the right, y away from the player.
struct WheelEvent {
    Vec2 position, notches;
};

enum class Key { Back, Enter, Backspace, Delete, Left, Right, Home, End, Paste };

struct KeyEvent {
    Key key;
    bool isDown;
    bool isRepeat;
};

// Text that an input method is still composing; empty when it has ended.
struct Composition {
    std::string text;
    int caret;             // in characters
    int clauseLength = 0;  // of what is being converted, from the caret on
};

// What the window and the system tell the program, gathered at the start of each frame.
class Platform : public System {
public:
    Platform();
    void onFrameStart(const Tick&) override;

    Signal<const PointerEvent&> pointer;
    Signal<const WheelEvent&> wheel;
    Signal<const KeyEvent&> key;
    // A press that has done its work: until the key is pressed anew, nobody hears of it.
    void useUp(Key pressed) { mUsedUp.insert(pressed); }
    Signal<const std::string&> typed;
    Signal<const Composition&> composing;
    Signal<> paused, resumed, resized, lowMemory;
    Signal<> keysLost;  // she types in another window now
    bool wantsToQuit = false;
    bool isListening = true;       // false: anything new waits for a later frame
    bool hasPressWaiting() const;  // a finger has come down, and the next frame tells it

    // Opens and closes the keyboard. The rectangle, in pixels from the lower left corner, is where
    // the input method shows its candidates; it may be told anew in every frame.
    void startTyping(const Rect& field);
    void stopTyping();
    std::string clipboard() const;

    // The part of the window that no notch or rounded corner covers. A desktop window is all safe;
    // tests and settings may say otherwise, as margins in pixels.
    Rect safeArea(Vec2 windowSize) const;
    Border safeMargins;

private:
    void take(const SDL_Event& event);
    void tellKey(const KeyEvent& event);
    int fingerNumber(int64_t id);

    std::vector<std::optional<int64_t>>
        mFingers;  // the system's ids of those touching, from number 1
    HeldKeys mHeldKeys;
    std::set<Key> mUsedUp;
    bool mHasKeys = true;
    Rect mField;
};

}  // namespace engine
