/*
 * Feeds HeldKeys handmade X11 messages and checks which presses it takes for repeats of a held
 * key.
 */
#include "engine/platform/HeldKeys.h"

#include <gtest/gtest.h>
#include <SDL.h>
#include <SDL_syswm.h>

using namespace engine;

#ifdef SDL_VIDEO_DRIVER_X11
TEST(HeldKeys, TellsRepeatsFromNewPresses) {
    HeldKeys keys;
    auto isRepeated = [&](int type, unsigned key, Time time) {
        SDL_SysWMmsg event{};
        event.subsystem = SDL_SYSWM_X11;
        event.msg.x11.event.type = type;
        event.msg.x11.event.xkey.keycode = key;
        event.msg.x11.event.xkey.time = time;
        keys.note(event);
        return keys.isRepeated();
    };
    constexpr unsigned kEnter = 36, kLetter = 38;
    EXPECT_FALSE(isRepeated(KeyPress, kEnter, 100));
    EXPECT_TRUE(isRepeated(KeyPress, kEnter, 760));
    EXPECT_FALSE(isRepeated(KeyRelease, kEnter, 800));
    // New, since the release at 800 came before it; the press at 760 had none.
    EXPECT_FALSE(isRepeated(KeyPress, kEnter, 900));
    EXPECT_FALSE(isRepeated(KeyPress, kLetter, 950));
    // Some servers tell the repeats of a held key as releases and presses.
    EXPECT_FALSE(isRepeated(KeyRelease, kLetter, 1600));
    // Release and press bear the same time, 1600, which marks a repeat. Enter's were 100 apart.
    EXPECT_TRUE(isRepeated(KeyPress, kLetter, 1600));
    // Nobody tells of a release in another window.
    isRepeated(FocusOut, 0, 0);
    // The letter was last seen held, so without the lost focus this would be a repeat.
    EXPECT_FALSE(isRepeated(KeyPress, kLetter, 2000));
}
#endif
