/*
 * Checks how App::advance cuts a stretch of time into frames, and how pictures keep step with a
 * display. The frame tests hand advance the seconds that have passed and a clock; a system that
 * notes each drawn frame as skipped or painted shows how the stretch was split. The picture tests
 * run no App: they simulate a display and ask App::shiftToRefresh after each picture how far to
 * move the next.
 */
#include "engine/app/App.h"

#include <gmock/gmock.h>
#include <SDL.h>

#include <map>
#include <random>

using namespace engine;
using testing::DoubleNear;
using testing::ElementsAre;
using testing::Pair;

namespace {

constexpr double kFrame = 1 / 30.0;

// As a clock this stands still, so catching up seems to cost no time and is not cut short.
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

    // The order matters: diary refers into app, and bag is destroyed before app, so a subscription
    // ends while the app still stands.
    App app{{.title = "frames", .isVisible = false}};
    Diary& diary = app.engine.add<Diary>();
    Bag bag;

    // SDL's event queue belongs to the whole process, so events left by an earlier test would be
    // taken in here.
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
    // Clears both lists, so that each call sees only the frames since the one before.
    void expect(const std::vector<double>& skipped, double painted) {
        EXPECT_THAT(diary.skipped, testing::Pointwise(testing::DoubleNear(1e-9), skipped));
        EXPECT_THAT(diary.painted, ElementsAre(DoubleNear(painted, 1e-9)));
        diary.skipped.clear();
        diary.painted.clear();
    }
};

TEST_F(Frames, ThatASlowMachineMissesArePlayedUnseen) {
    // 0.04 is 1.2 frames and stays whole, 0.07 is 2.1 and becomes two halves, 0.2 is six of 1/30,
    // the last of them painted.
    app.advance(0.04, forNothing);
    expect({}, 0.04);
    app.advance(0.07, forNothing);
    expect({0.035}, 0.035);
    app.advance(0.2, forNothing);
    expect(times(5, kFrame), kFrame);
    // The clock gains 0.02 with each skipped frame. At 0.04, after two, catching up ends, and the
    // painted frame takes the whole rest, 0.2 - 2/30 = 0.133, so no time is lost.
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
    // Input is taken in before the frames, so the six keys pushed while drawing wait for the next
    // advance.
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
    // The advance that takes in the release still stays whole; the one after it is split again.
    push(SDL_MOUSEBUTTONUP);
    app.advance(0.2, forNothing);
    expect({}, 0.2);
    app.advance(0.2, forNothing);
    expect(times(5, kFrame), kFrame);
}

// How a game whose frames vary in cost shows on a display that takes a picture at each refresh.
struct Show {
    std::map<int64_t, int> stays;  // for how many refreshes, and how many pictures
    double framesPerSecond = 0;

    Show(double rate, double told) {
        constexpr int kSettling = 60, kPictures = 10000;
        std::mt19937 random(1);
        auto upTo = [&](double most) { return most * static_cast<double>(random()) / 0x1p32; };
        double start = 0, settled = 0;
        int64_t last = 0;
        for (int i = 0; i < kSettling + kPictures; ++i) {
            double ready = start + 0.004 + upTo(0.004);
            int64_t refresh = std::llround(std::ceil(ready * rate));
            double shown = static_cast<double>(refresh) / rate;
            if (i == kSettling) settled = start;
            // The distance to the last refresh is how long the previous picture stayed, so
            // counting begins one picture after settling.
            if (i > kSettling) ++stays[refresh - last];
            last = refresh;
            double shift = App::shiftToRefresh(shown - ready, told > 0 ? 1 / told : 0);
            // It always wakes a little late.
            start = std::max(shown, start + kFrame + shift) + upTo(0.0002);
        }
        framesPerSecond = kPictures / (start - settled);
    }
};

TEST(Pictures, StayForAsManyRefreshesEach) {
    for (auto [rate, told, refreshes] :
         {std::tuple(60.0, 60.0, 2), {59.94, 60, 2}, {59.94, 59, 2}, {120, 120, 4}, {30, 30, 1}}) {
        // A single pair means that not one picture stayed longer or shorter than the others.
        EXPECT_THAT(Show(rate, told).stays, ElementsAre(Pair(refreshes, testing::_))) << rate;
    }
}

// Where they can't, or the display tells a wrong rate or none.
TEST(Pictures, ComeAtTheGamesOwnPace) {
    // At 75 Hz a frame would last 2.5 refreshes, so stays must differ and only the average can be
    // held to 30.
    for (auto [rate, told] : {std::pair(75.0, 75.0),
                              {144, 144},
                              {50, 50},
                              {144, 60},
                              {60, 144},
                              {60, 30},
                              {60, 1},
                              {60, 0}}) {
        EXPECT_NEAR(Show(rate, told).framesPerSecond, 30, 0.4) << rate << ", told " << told;
    }
}

}  // namespace
