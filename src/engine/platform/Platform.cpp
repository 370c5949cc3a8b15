/*
 * Empties SDL's queue at the start of each frame and hands the events on as signals, with
 * positions in pixels from the lower left. take sorts them by type: fingers get small numbers that
 * last while they touch, and keys pass through keyOf and then tellKey, which holds back those that
 * were used up. HeldKeys is fed from the same queue and helps to tell repeats. Whether the window
 * has the keyboard is noted on the way, and startTyping does nothing while it hasn't.
 */
#include "engine/platform/Platform.h"

#include <SDL.h>

#include <algorithm>

namespace engine {
namespace {

// Keys without a value here are dropped by take. A plain v gives none, as letters arrive as text;
// only with Ctrl or the GUI key does it mean Paste.
std::optional<Key> keyOf(const SDL_Keysym& sym) {
    switch (sym.sym) {
        case SDLK_ESCAPE:
        case SDLK_AC_BACK:
            return Key::Back;
        case SDLK_RETURN:
        case SDLK_KP_ENTER:
            return Key::Enter;
        case SDLK_BACKSPACE:
            return Key::Backspace;
        case SDLK_DELETE:
            return Key::Delete;
        case SDLK_LEFT:
            return Key::Left;
        case SDLK_RIGHT:
            return Key::Right;
        case SDLK_HOME:
            return Key::Home;
        case SDLK_END:
            return Key::End;
        case SDLK_v:
            if (sym.mod & (KMOD_CTRL | KMOD_GUI)) return Key::Paste;
            return {};
        default:
            return {};
    }
}

// Size of the window in its own units and in pixels, which differ on dense screens.
struct WindowSize {
    Vec2 units, pixels;
    explicit WindowSize(Uint32 id) {
        SDL_Window* window = SDL_GetWindowFromID(id);
        // Ones stand in when the id belongs to no window, so that the divisions below never meet a
        // zero from that.
        int w = 1, h = 1, pw = 1, ph = 1;
        if (window) {
            SDL_GetWindowSize(window, &w, &h);
            SDL_GL_GetDrawableSize(window, &pw, &ph);
        }
        units = {static_cast<float>(w), static_cast<float>(h)};
        pixels = {static_cast<float>(pw), static_cast<float>(ph)};
    }
    // Half a unit is added to hit the middle of the unit that the mouse is on. With 800x600 units
    // and 1600x1200 pixels, (200, 450) becomes (200.5 * 2, 1200 - 450.5 * 2) = (401, 299).
    Vec2 fromMouse(int x, int y) const {
        return {(static_cast<float>(x) + 0.5f) * pixels.x / units.x,
                pixels.y - (static_cast<float>(y) + 0.5f) * pixels.y / units.y};
    }
    // SDL gives fingers as shares of the window from the upper left: (0.25, 0.25) of 1600x1200 is
    // (400, 900).
    Vec2 fromFinger(float x, float y) const { return {x * pixels.x, (1 - y) * pixels.y}; }
};

}  // namespace

Platform::Platform() {
    // A finger is a finger and a mouse a mouse, or each touch would arrive twice.
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    // Without it a composition is cut at ten kana.
    SDL_SetHint(SDL_HINT_IME_SUPPORT_EXTENDED_TEXT, "1");
    // The click that brings the window to the front counts.
    SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1");
    SDL_StopTextInput();  // a desktop begins with it
}

// Gives a known finger its number again and a new one the lowest that is free. If ids 70 and 71
// are 1 and 2 and 70 lifts, a new id 72 becomes 1 while 71 stays 2. The one is added because 0 is
// the mouse.
int Platform::fingerNumber(int64_t id) {
    auto found = std::find(mFingers.begin(), mFingers.end(), id);
    if (found == mFingers.end()) {
        found = std::find(mFingers.begin(), mFingers.end(), std::nullopt);
        if (found == mFingers.end()) found = mFingers.insert(found, id);
        *found = id;
    }
    return static_cast<int>(found - mFingers.begin()) + 1;
}

// isListening is asked before every poll, since polling takes the event out of the queue. A
// listener that clears it in the middle of a frame thus leaves the rest for later.
void Platform::onFrameStart(const Tick&) {
    SDL_Event event;
    while (isListening && SDL_PollEvent(&event)) take(event);
}

// Fetches what the system has and only looks at the queue, so the press is still there for the
// next frame to tell.
bool Platform::hasPressWaiting() const {
    SDL_PumpEvents();
    return SDL_HasEvent(SDL_MOUSEBUTTONDOWN) || SDL_HasEvent(SDL_FINGERDOWN);
}

void Platform::take(const SDL_Event& event) {
    switch (event.type) {
        case SDL_QUIT:
            wantsToQuit = true;
            break;
        case SDL_MOUSEBUTTONDOWN:
        case SDL_MOUSEBUTTONUP:
            if (event.button.button != SDL_BUTTON_LEFT) break;
            pointer.raise(
                {event.type == SDL_MOUSEBUTTONDOWN ? PointerEvent::Down : PointerEvent::Up, 0,
                 WindowSize(event.button.windowID).fromMouse(event.button.x, event.button.y)});
            break;
        case SDL_MOUSEMOTION:
            pointer.raise(
                {PointerEvent::Move, 0,
                 WindowSize(event.motion.windowID).fromMouse(event.motion.x, event.motion.y)});
            break;
        case SDL_MOUSEWHEEL:
            wheel.raise(
                {WindowSize(event.wheel.windowID).fromMouse(event.wheel.mouseX, event.wheel.mouseY),
                 {event.wheel.preciseX, event.wheel.preciseY}});
            break;
        case SDL_FINGERDOWN:
        case SDL_FINGERMOTION:
        case SDL_FINGERUP: {
            auto kind = event.type == SDL_FINGERDOWN     ? PointerEvent::Down
                        : event.type == SDL_FINGERMOTION ? PointerEvent::Move
                                                         : PointerEvent::Up;
            int finger = fingerNumber(event.tfinger.fingerId);
            pointer.raise(
                {kind, finger,
                 WindowSize(event.tfinger.windowID).fromFinger(event.tfinger.x, event.tfinger.y)});
            // Freed only after the signal, so the number still belongs to this finger while
            // listeners hear of the release. The entry is emptied, not removed, or the numbers of
            // the others would shift.
            if (kind == PointerEvent::Up) mFingers[static_cast<size_t>(finger) - 1] = {};
            break;
        }
        case SDL_KEYDOWN:
        case SDL_KEYUP:
            if (auto known = keyOf(event.key.keysym)) {
                // Either source is enough to make it a repeat: SDL's own flag, or HeldKeys where
                // SDL takes a held key for a new press.
                tellKey({*known, event.type == SDL_KEYDOWN,
                         event.key.repeat != 0 || mHeldKeys.isRepeated()});
            }
            break;
        case SDL_SYSWMEVENT:
            mHeldKeys.note(*event.syswm.msg);
            break;
        case SDL_TEXTINPUT:
            typed.raise(event.text.text);
            break;
        case SDL_TEXTEDITING:
            composing.raise({event.edit.text, event.edit.start, event.edit.length});
            break;
        case SDL_TEXTEDITING_EXT:
            composing.raise({event.editExt.text, event.editExt.start, event.editExt.length});
            // SDL leaves this longer text to the receiver to free. The Composition holds a copy of
            // it, so it can go once the signal is done.
            SDL_free(event.editExt.text);
            break;
        case SDL_WINDOWEVENT:
            if (event.window.event == SDL_WINDOWEVENT_SIZE_CHANGED) resized.raise();
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) paused.raise();
            if (event.window.event == SDL_WINDOWEVENT_RESTORED) resumed.raise();
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_GAINED) mHasKeys = true;
            if (event.window.event == SDL_WINDOWEVENT_FOCUS_LOST) {
                mHasKeys = false;
                keysLost.raise();
            }
            break;
        case SDL_APP_DIDENTERBACKGROUND:
            paused.raise();
            break;
        case SDL_APP_DIDENTERFOREGROUND:
            resumed.raise();
            break;
        case SDL_APP_LOWMEMORY:
            lowMemory.raise();
            break;
    }
}

// A fresh press lifts the ban before anybody hears of it, so a listener can call useUp again for
// the same press. After that, its repeats and its release are kept back until the next fresh
// press.
void Platform::tellKey(const KeyEvent& event) {
    if (event.isDown && !event.isRepeat) mUsedUp.erase(event.key);
    if (!mUsedUp.contains(event.key)) key.raise(event);
}

// Can be called in every frame: the same field while typing is on costs nothing, and a new one
// just moves the rectangle.
void Platform::startTyping(const Rect& field) {
    if (!mHasKeys || (SDL_IsTextInputActive() && field == mField)) return;
    mField = field;
    SDL_Window* window = SDL_GetKeyboardFocus();
    // Without a window that has the keyboard, it takes id 1, the first that SDL gives.
    WindowSize size(window ? SDL_GetWindowID(window) : 1);
    // Units per pixel, used for both axes. At 800 units to 1600 pixels it is 0.5, so a field whose
    // top is at 260 of 1200 pixels begins (1200 - 260) * 0.5 = 470 units from above.
    float k = size.units.x / size.pixels.x;
    SDL_Rect place{static_cast<int>(field.x * k),
                   static_cast<int>((size.pixels.y - field.top()) * k),
                   static_cast<int>(field.w * k), static_cast<int>(field.h * k)};
    SDL_SetTextInputRect(&place);
    // Ends here when typing was on already; the flush below would throw away what is being
    // composed now.
    if (SDL_IsTextInputActive()) return;
    SDL_StartTextInput();
    // An input method hands over late what was composed when an earlier field was left.
    SDL_PumpEvents();
    // The range also covers SDL_TEXTINPUT, which lies between the two, so late finished text goes
    // as well.
    SDL_FlushEvents(SDL_TEXTEDITING, SDL_TEXTEDITING_EXT);
}

// mField keeps its value, but as text input is off, the same field can be opened again.
void Platform::stopTyping() {
    SDL_StopTextInput();
    composing.raise({"", 0});  // the system may not tell of that
}

std::string Platform::clipboard() const {
    char* held = SDL_GetClipboardText();
    // SDL's text is copied before it is freed; null gives an empty string.
    std::string text = held ? held : "";
    SDL_free(held);
    return text;
}

Rect Platform::safeArea(Vec2 size) const {
    return {safeMargins.left, safeMargins.bottom, size.x - safeMargins.left - safeMargins.right,
            size.y - safeMargins.top - safeMargins.bottom};
}

}  // namespace engine
