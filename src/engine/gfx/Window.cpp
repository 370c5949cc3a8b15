#include "engine/gfx/Window.h"

#include <SDL.h>

#include <stdexcept>

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine {

Window::Window(const std::string& title, int width, int height, bool isVisible) {
#ifdef __GLIBC__
    // The driver takes and frees its lists each frame. Without this the freed memory went back to
    // the system each time, and fetching it again took five times as long as drawing.
    mallopt(M_TRIM_THRESHOLD, 64 << 20);
#endif
    auto fail = [this](const char* what) {
        std::string reason = std::string(what) + ": " + SDL_GetError();
        if (mWindow) SDL_DestroyWindow(mWindow);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw std::runtime_error(reason);
    };
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) {
        throw std::runtime_error(std::string("no video: ") + SDL_GetError());
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    // Everything is drawn from back to front; a depth buffer would only cost.
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 0);
    Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                   (isVisible ? SDL_WINDOW_SHOWN : SDL_WINDOW_HIDDEN);
    mWindow = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                               height, flags);
    if (!mWindow) fail("no window");
    mContext = SDL_GL_CreateContext(mWindow);
    if (!mContext) fail("no OpenGL ES 3");
    SDL_GL_SetSwapInterval(isVisible ? 1 : 0);
}

Window::~Window() {
    SDL_GL_DeleteContext(mContext);
    SDL_DestroyWindow(mWindow);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
}

Vec2 Window::size() const {
    int width = 0, height = 0;
    SDL_GL_GetDrawableSize(mWindow, &width, &height);
    return {static_cast<float>(width), static_cast<float>(height)};
}

void Window::swap() {
    SDL_GL_SwapWindow(mWindow);
}

}  // namespace engine
