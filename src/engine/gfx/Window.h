#pragma once

#include <stdexcept>
#include <string>

#include "engine/core/Math.h"

struct SDL_Window;

namespace engine {

struct Bitmap;

// There is no display, or none with OpenGL ES 3.
struct NoWindow : std::runtime_error {
    using runtime_error::runtime_error;
};

// A window with an OpenGL ES 3 context, made current. With SDL_VIDEODRIVER=offscreen it draws just
// the same without a display. Throws NoWindow when there is no such context.
class Window {
public:
    // One that shows is made smaller, in the same shape, where the display has no room for it.
    Window(const std::string& title, int width, int height, bool isVisible = true);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    Vec2 size() const;  // in pixels, which on dense screens are more than the window's units
    void swap();        // shows what has been drawn
    // Whether swap() waits for the display. It does at first, in a window that shows.
    bool hasVerticalSync() const { return mHasVerticalSync; }
    void setVerticalSync(bool isOn);
    double takeWait();           // seconds of the last swap(); 0 without a new one, or not synced
    double refreshTime() const;  // of the display, in seconds; 0 if it doesn't tell
    void setIcon(const Bitmap& picture);
    bool isPutAway() const;  // made to be seen, but minimised or hidden now
    SDL_Window* handle() const { return mWindow; }

private:
    SDL_Window* mWindow = nullptr;
    void* mContext = nullptr;
    bool mIsForEyes;
    bool mHasVerticalSync = false;
    double mWait = 0;
};

}  // namespace engine
