/*
 * Checks the size a window gets on the display, when one may open unseen, and that SoleRun
 * recognises a second start.
 */
#include "engine/gfx/Window.h"

#include <gtest/gtest.h>
#include <SDL.h>

#include <cstdlib>

#include "engine/io/TemporaryFolder.h"
#include "engine/platform/SoleRun.h"

using namespace engine;

TEST(Window, FitsTheDisplayInItsOwnShape) {
    Window window("large", 16000, 9000);
    SDL_Rect display;
    ASSERT_EQ(SDL_GetDisplayUsableBounds(0, &display), 0);
    int width, height;
    SDL_GetWindowSize(window.handle(), &width, &height);
    EXPECT_TRUE(width < display.w && height < display.h) << width << " by " << height;
    // Multiplied crosswise to stay exact: 1600 by 900 gives 14400 on both sides.
    EXPECT_EQ(width * 9, height * 16);
    SDL_GetWindowMinimumSize(window.handle(), &width, &height);
    EXPECT_GT(height, 100);
}

TEST(Window, DrawsUnseenOnlyWhenAskedTo) {
    // Leaves SDL no display server to find. This lasts for the rest of the process.
    for (const char* name : {"SDL_VIDEODRIVER", "DISPLAY", "WAYLAND_DISPLAY", "XDG_RUNTIME_DIR"}) {
        unsetenv(name);
    }
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    // Has to be copied before the subsystem quits.
    std::string found = SDL_GetCurrentVideoDriver();
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
    if (found == "offscreen") {  // and no display that needs no server
        EXPECT_THROW(Window("seen", 160, 90), NoWindow);
    }
    setenv("SDL_VIDEODRIVER", "offscreen", 1);
    EXPECT_NO_THROW(Window("unseen", 160, 90));
}

TEST(SoleRun, KeepsASecondStartOutWhileTheFirstRuns) {
    TemporaryFolder folder;
    {
        SoleRun first(folder / "city");
        EXPECT_FALSE(first.isSecond());
        // Lives just for this expression, while first still holds the same path.
        EXPECT_TRUE(SoleRun(folder / "city").isSecond());
        EXPECT_FALSE(SoleRun(folder / "other").isSecond());
    }
    // The first is gone with its block, so the path is free again.
    EXPECT_FALSE(SoleRun(folder / "city").isSecond());
}
