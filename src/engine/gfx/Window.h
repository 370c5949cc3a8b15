#pragma once

#include <string>

#include "engine/core/Math.h"

struct SDL_Window;

namespace engine {

// A window with an OpenGL ES 3 context, made current. With SDL_VIDEODRIVER=offscreen it draws just
// the same without a display. Throws std::runtime_error when there is no such context.
class Window {
public:
    Window(const std::string& title, int width, int height, bool isVisible = true);
    ~Window();
    Window(const Window&) = delete;
    Window& operator=(const Window&) = delete;

    Vec2 size() const;  // in pixels, which on dense screens are more than the window's units
    void swap();        // shows what has been drawn
    SDL_Window* handle() const { return mWindow; }

private:
    SDL_Window* mWindow = nullptr;
    void* mContext = nullptr;
};

}  // namespace engine
