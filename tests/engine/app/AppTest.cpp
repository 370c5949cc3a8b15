#include "engine/app/App.h"

#include <gmock/gmock.h>
#include <SDL.h>

using namespace engine;
using testing::DoubleNear;
using testing::ElementsAre;

namespace {

constexpr double kFrame = 1 / 30.0;

double forNothing() {
    return 0;
}

// The frames of an App, in the player's seconds.
struct Frames : testing::Test {
    struct Diary : System {
        std::vector<double> skipped, painted;
        std::function<void()> inEach;
        void onDraw(const Tick& tick) override {
            (Ui::get().isCatchingUp ? skipped : painted).push_back(tick.unscaled);
            if (inEach) inEach();
        }
    };

    App app{{.title = "frames", .isVisible = false}};
    Diary& diary = app.engine.add<Diary>();
    Bag bag;

    Frames() {
        SDL_FlushEvents(SDL_FIRSTEVENT, SDL_LASTEVENT);
        app.ui.isWatched = false;
    }
    static void push(Uint32 type) {
        SDL_Event event{};
        event.type = type;
        event.button.button = SDL_BUTTON_LEFT;
        SDL_PushEvent(&event);
    }
    static auto times(size_t count, double seconds) { return std::vector(count, seconds); }
    void expect(const std::vector<double>& skipped, double painted) {
        EXPECT_THAT(diary.skipped, testing::Pointwise(testing::DoubleNear(1e-9), skipped));
        EXPECT_THAT(diary.painted, ElementsAre(DoubleNear(painted, 1e-9)));
        diary.skipped.clear();
        diary.painted.clear();
    }
};

TEST_F(Frames, ThatASlowMachineMissesArePlayedUnseen) {
    app.advance(0.04, forNothing);
    expect({}, 0.04);
    app.advance(0.07, forNothing);
    expect({0.035}, 0.035);
    app.advance(0.2, forNothing);
    expect(times(5, kFrame), kFrame);
    app.advance(0.2, [this] { return 0.02 * std::ssize(diary.skipped); });
    expect({kFrame, kFrame}, 0.2 - 2 * kFrame);
}

TEST_F(Frames, TakeInWhatSheDoesOnceForEachPicture) {
    int keys = 0;
    app.platform.key.on(bag, [&](const KeyEvent&) { ++keys; });
    diary.inEach = [] {
        SDL_Event event{};
        event.type = SDL_KEYDOWN;
        event.key.keysym.sym = SDLK_RETURN;
        SDL_PushEvent(&event);
    };
    app.advance(0.2, forNothing);
    EXPECT_EQ(keys, 0);
    app.advance(0.2, forNothing);
    EXPECT_EQ(keys, 6);

    diary.inEach = [this] { app.platform.wantsToQuit = true; };
    diary.skipped.clear();
    app.advance(0.2, forNothing);
    EXPECT_EQ(diary.skipped.size(), 1);
}

TEST_F(Frames, AreNotSplitUnderAFinger) {
    push(SDL_MOUSEBUTTONDOWN);
    app.advance(0.2, forNothing);
    expect({}, 0.2);
    app.advance(0.2, forNothing);
    expect({}, 0.2);
    push(SDL_MOUSEBUTTONUP);
    app.advance(0.2, forNothing);
    expect({}, 0.2);
    app.advance(0.2, forNothing);
    expect(times(5, kFrame), kFrame);
}

}  // namespace
