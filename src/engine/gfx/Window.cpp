#include "engine/gfx/Window.h"

#include <SDL.h>

#include <algorithm>
#include <string_view>
#include <utility>

#include "engine/gfx/Bitmap.h"

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace engine {
namespace {

constexpr int kLeastWidth = 640, kLeastHeight = 360;  // below that no text can be read
constexpr double kMostOfDisplay = 0.9;                // the rest is for its frame and title bar

#ifdef __GLIBC__
// Memory that is fresh from the system costs many times what is done with it. So what is freed
// stays: the driver's lists of the last frame, and pictures. All threads share one heap, set before
// any starts, so that a texture gets the memory that its decoder has just given back.
[[maybe_unused]] const bool kKeepsMemory = mallopt(M_TRIM_THRESHOLD, 64 << 20) &&
                                           mallopt(M_MMAP_THRESHOLD, 32 << 20) &&
                                           mallopt(M_ARENA_MAX, 1);
#endif

void fitDisplay(int& width, int& height) {
    SDL_Rect room;
    if (SDL_GetDisplayUsableBounds(0, &room) || room.w < 1 || room.h < 1) return;
    double share = kMostOfDisplay * std::min(1.0 * room.w / width, 1.0 * room.h / height);
    if (share >= 1) return;
    // In steps of 16, which keep 16:9 to the pixel.
    int fitted = std::max(16, static_cast<int>(width * share) / 16 * 16);
    height = height * fitted / width;
    width = fitted;
}

struct Opened {
    SDL_Window* window;
    SDL_GLContext context;
};

Opened open(const std::string& title, int width, int height, bool isVisible) {
    SDL_Window* window = nullptr;
    auto fail = [&](const char* what) {
        std::string reason = std::string(what) + ": " + SDL_GetError();
        if (window) SDL_DestroyWindow(window);
        SDL_QuitSubSystem(SDL_INIT_VIDEO);
        throw NoWindow(reason);
    };
    if (SDL_InitSubSystem(SDL_INIT_VIDEO)) {
        throw NoWindow(std::string("no video: ") + SDL_GetError());
    }
    // Where there is no display, it would draw unseen without being asked to.
    if (isVisible && !SDL_GetHint(SDL_HINT_VIDEODRIVER) &&
        SDL_GetCurrentVideoDriver() == std::string_view("offscreen")) {
        SDL_SetError("neither X11 nor Wayland answers");
        fail("no display");
    }
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    // Everything is drawn from back to front; a depth buffer would only cost.
    SDL_GL_SetAttribute(SDL_GL_DEPTH_SIZE, 0);
    SDL_GL_SetAttribute(SDL_GL_STENCIL_SIZE, 0);
    Uint32 flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI |
                   (isVisible ? SDL_WINDOW_SHOWN : SDL_WINDOW_HIDDEN);
    if (isVisible) fitDisplay(width, height);
    window = SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED, width,
                              height, flags);
    if (!window) fail("no window");
    if (isVisible) {
        SDL_SetWindowMinimumSize(window, std::min(width, kLeastWidth),
                                 std::min(height, kLeastHeight));
    }
    SDL_GLContext context = SDL_GL_CreateContext(window);
    if (!context) fail("no OpenGL ES 3");
    return {window, context};
}

}  // namespace

Window::Window(const std::string& title, int width, int height, bool isVisible)
    : mIsForEyes(isVisible) {
    SDL_SetHint(SDL_HINT_APP_NAME, title.c_str());
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", title.c_str(), 0);  // or task bars show the file's name
    // Or the screen would never go dark, nor be locked, while the game plays by itself for hours.
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    // Or some desktops turn all their effects off while the game runs, even in a window.
    SDL_SetHint(SDL_HINT_VIDEO_X11_NET_WM_BYPASS_COMPOSITOR, "0");
    // SDL makes Ctrl+C a wish to quit, which tours and tests don't heed.
    if (!isVisible) SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1");
    Opened opened{};
    try {
        opened = open(title, width, height, isVisible);
    } catch (const NoWindow&) {
        // X servers without GLX may have EGL. The hint counts when SDL's video starts anew.
        SDL_SetHint(SDL_HINT_VIDEO_X11_FORCE_EGL, "1");
        opened = open(title, width, height, isVisible);
    }
    mWindow = opened.window;
    mContext = opened.context;
    // Without GLX, epoxy else looks for it on the disk at each function's first call.
    SDL_LoadObject("libGL.so.1");
    setVerticalSync(isVisible);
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

void Window::setVerticalSync(bool isOn) {
    bool isSet = SDL_GL_SetSwapInterval(isOn ? 1 : 0) == 0;
    mHasVerticalSync = isOn && isSet;  // a display may know none
}

void Window::setIcon(const Bitmap& picture) {
    // The system wants colours that haven't been multiplied with their alpha.
    std::vector<uint32_t> pixels = picture.pixels;
    for (uint32_t& pixel : pixels) {
        uint32_t alpha = pixel >> 24, plain = alpha << 24;
        for (int shift : {0, 8, 16}) {
            if (alpha) plain |= std::min(255u, (pixel >> shift & 0xff) * 255 / alpha) << shift;
        }
        pixel = plain;
    }
    SDL_Surface* icon =
        SDL_CreateRGBSurfaceWithFormatFrom(pixels.data(), picture.width, picture.height, 32,
                                           picture.width * 4, SDL_PIXELFORMAT_ABGR8888);
    SDL_SetWindowIcon(mWindow, icon);
    SDL_FreeSurface(icon);
}

bool Window::isPutAway() const {
    return mIsForEyes && SDL_GetWindowFlags(mWindow) & (SDL_WINDOW_HIDDEN | SDL_WINDOW_MINIMIZED);
}

void Window::swap() {
    Uint64 start = SDL_GetPerformanceCounter();
    SDL_GL_SwapWindow(mWindow);
    auto taken = static_cast<double>(SDL_GetPerformanceCounter() - start);
    mWait = mHasVerticalSync ? taken / static_cast<double>(SDL_GetPerformanceFrequency()) : 0;
}

double Window::takeWait() {
    return std::exchange(mWait, 0);
}

double Window::refreshTime() const {
    SDL_DisplayMode mode;
    if (SDL_GetCurrentDisplayMode(SDL_GetWindowDisplayIndex(mWindow), &mode)) return 0;
    return mode.refresh_rate > 0 ? 1.0 / mode.refresh_rate : 0;
}

}  // namespace engine
