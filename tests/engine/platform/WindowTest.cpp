#include "engine/gfx/Window.h"

#include <gtest/gtest.h>
#include <SDL.h>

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
    EXPECT_EQ(width * 9, height * 16);
    SDL_GetWindowMinimumSize(window.handle(), &width, &height);
    EXPECT_GT(height, 100);
}

TEST(SoleRun, KeepsASecondStartOutWhileTheFirstRuns) {
    TemporaryFolder folder;
    {
        SoleRun first(folder / "city");
        EXPECT_FALSE(first.isSecond());
        EXPECT_TRUE(SoleRun(folder / "city").isSecond());
        EXPECT_FALSE(SoleRun(folder / "other").isSecond());
    }
    EXPECT_FALSE(SoleRun(folder / "city").isSecond());
}
