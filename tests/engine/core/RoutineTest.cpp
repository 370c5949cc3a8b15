/*
 * Runs coroutines on a real Engine in frames of a thirtieth of a second and checks what they log,
 * in which order and after how many frames. The tests start routines in the fixture's bag, step
 * the engine by hand and compare the shared log. The routines hold that log by reference, so it
 * has to outlive them. Later tests use the same clock for timers, and count copies to show that
 * awaiting destroys its temporaries exactly once.
 */
#include "engine/core/Engine.h"
#include "engine/core/Log.h"

#include <gmock/gmock.h>

using namespace engine;
using testing::ElementsAre;

namespace {

// Members go in reverse order, so the log is destroyed last and can still take what destructors
// write while the bag and the engine go down.
struct RoutineTest : testing::Test {
    std::vector<std::string> log;
    Engine engine;
    Bag bag;
    // Thirty calls make one second. Inside the tests this name hides the awaitable frames() that
    // the free routines below use.
    void frames(int count, double dt = 1 / 30.0) {
        while (count-- > 0) engine.frame(dt);
    }
};

struct OnExit {
    std::vector<std::string>& log;
    std::string word;
    ~OnExit() { log.push_back(word); }
};

// With two waits it logs "inner 0", "inner 1" and, on leaving, "inner gone", then hands 2 to
// whoever awaits it.
Routine<int> inner(std::vector<std::string>& log, int waits) {
    OnExit exit{log, "inner gone"};
    for (int i = 0; i < waits; ++i) {
        log.push_back("inner " + std::to_string(i));
        co_await seconds(1);
    }
    co_return waits;
}

Routine<int> awaits(std::vector<std::string>& log) {
    int got = co_await inner(log, 2);
    log.push_back("got " + std::to_string(got));
    co_return got + 1;
}

// Stepping replaces the waits of a second by one step a frame: "inner 0" at the start, then "inner
// 1", "inner 2" and "got 3" in the next three frames.
Routine<> steps(std::vector<std::string>& log) {
    int got = co_await stepEach(inner(log, 3));
    log.push_back("got " + std::to_string(got));
}

Routine<> fails(int afterFrames) {
    co_await frames(afterFrames);
    throw std::runtime_error("oh");
}

Routine<> survives(std::vector<std::string>& log) {
    try {
        co_await fails(1);
    } catch (const std::exception& e) {
        log.push_back(e.what());
    }
}

}  // namespace

TEST_F(RoutineTest, FirstStepRunsAtOnceAndWaitsAreHonoured) {
    auto run = start(bag, awaits(log));
    EXPECT_THAT(log, ElementsAre("inner 0"));
    // 29 frames fall just short of the second; the next one reaches it.
    frames(29);
    EXPECT_EQ(log.size(), 1u);
    frames(1);
    EXPECT_EQ(log.back(), "inner 1");
    frames(30);
    // The locals of the inner routine are destroyed before its caller goes on, hence "inner gone"
    // before "got 2".
    EXPECT_THAT(log, ElementsAre("inner 0", "inner 1", "inner gone", "got 2"));
    EXPECT_TRUE(run->isDone());
    EXPECT_EQ(run->result(), 3);
}

TEST_F(RoutineTest, SteppedByHandIgnoresWaits) {
    start(bag, steps(log));
    frames(2);
    EXPECT_EQ(log.back(), "inner 2");
    frames(1);
    EXPECT_EQ(log.back(), "got 3");
}

TEST_F(RoutineTest, ErrorsReachTheCallerOrEndOnlyTheirRoutine) {
    std::vector<std::string> heard;
    LogListener listener([&](LogLevel, const std::string& line) { heard.push_back(line); });
    start(bag, survives(log));
    auto failing = start(bag, fails(1));
    auto atOnce = start(bag, fails(0));
    // Waiting for no frames doesn't suspend, so the error comes out within start().
    EXPECT_TRUE(atOnce->isDone());
    auto other = start(bag, inner(log, 1));
    frames(31);
    EXPECT_EQ(log.front(), "inner 0");
    EXPECT_THAT(log, testing::Contains("oh"));
    EXPECT_TRUE(failing->isDone() && failing->error());
    EXPECT_EQ(other->result(), 1);
    // One line for each of the two routines that nobody catches; the error caught in survives()
    // isn't logged.
    EXPECT_EQ(heard.size(), 2u);
}

TEST_F(RoutineTest, ABagEndsItsRoutinesAndTheirDestructorsRun) {
    start(bag, awaits(log));
    bag.clear();
    EXPECT_THAT(log, ElementsAre("inner 0", "inner gone"));
    // Three seconds would be enough for both waits, had the routine lived on.
    frames(90);
    EXPECT_EQ(log.size(), 2u);
}

namespace {
Routine<> closesItself(Bag& bag, std::vector<std::string>& log) {
    OnExit exit{log, "gone"};
    co_await frames(1);
    // Clearing the bag doesn't cut the running step short: the body goes on to its next co_await
    // and is destroyed there, which logs "gone".
    bag.clear();
    log.push_back("still here");
    co_await frames(1);
    log.push_back("never");
}

Routine<> waitsFor(std::vector<std::string>& log, const bool& flag) {
    co_await until([&] { return flag; });
    log.push_back("flag");
    co_await endOfFrame();
    log.push_back("end");
}
}  // namespace

TEST_F(RoutineTest, MayEndItselfFromWithin) {
    start(bag, closesItself(bag, log));
    frames(3);
    EXPECT_THAT(log, ElementsAre("still here", "gone"));
}

TEST_F(RoutineTest, WaitsForConditionAndEndOfFrame) {
    bool flag = false;
    start(bag, waitsFor(log, flag));
    frames(5);
    EXPECT_TRUE(log.empty());
    flag = true;
    everyFrame(bag, [&] { log.push_back("frame"); });
    frames(1);
    // All three fall into one frame: the condition is checked, then the callback runs, then the
    // end of the frame comes.
    EXPECT_THAT(log, ElementsAre("flag", "frame", "end"));
}

TEST_F(RoutineTest, AWaitBegunDuringAFrameEndsInALaterOne) {
    struct Starter : Component {
        std::vector<std::string>& log;
        explicit Starter(std::vector<std::string>& log) : log(log) {}
        void onStart() override {
            // Called within the first frame, so the callback has to wait for the second.
            nextFrame(life(), [this] { log.push_back("next"); });
        }
    };
    engine.root().add("starter").add<Starter>(log);
    frames(1);
    EXPECT_TRUE(log.empty());
    frames(1);
    EXPECT_THAT(log, ElementsAre("next"));
}

TEST_F(RoutineTest, TimersFollowGameTimeOrThePlayers) {
    engine.timeScale = 0;
    after(bag, 0.1, [&] { log.push_back("game"); });
    afterUnscaled(bag, 0.1, [&] { log.push_back("player"); });
    frames(10);
    EXPECT_THAT(log, ElementsAre("player"));
    engine.timeScale = 1;
    // Three frames of a thirtieth make the 0.1 seconds that didn't pass while the scale was 0.
    frames(3);
    EXPECT_THAT(log, ElementsAre("player", "game"));
    every(bag, 0, 0.1, [&] { log.push_back("tick"); });
    frames(6);
    EXPECT_EQ(log.size(), 5u);  // at once, after 3 and after 6 frames
}

namespace {

// Counts how many of it are alive.
struct Counted {
    explicit Counted(int& alive) : alive(alive) { ++alive; }
    // Copies count as well, and as no move constructor is declared, moves come here too.
    Counted(const Counted& other) : Counted(other.alive) {}
    ~Counted() { --alive; }
    int& alive;
};
struct Pair {
    Counted first, second;
};

Routine<bool> yes() {
    co_await frames(1);
    co_return true;
}
Routine<> take(Pair, std::vector<Counted>) {
    co_await frames(1);
}
Routine<> awaitInCondition(bool& hasRun) {
    if (co_await yes()) hasRun = true;
}
Routine<> awaitWithTemporaries(const Counted& one) {
    // The temporaries must live until the awaited routine is done, beside the copies in its own
    // frame.
    co_await take({one, one}, {one, one});
    co_await until([one] { return one.alive > 0; });
}

}  // namespace

// Not every compiler gets these right.
TEST_F(RoutineTest, MayAwaitInConditionsAndWithTemporaries) {
    bool hasRun = false;
    int alive = 0;
    Counted one(alive);
    start(bag, awaitInCondition(hasRun));
    auto run = start(bag, awaitWithTemporaries(one));
    frames(4);
    EXPECT_TRUE(hasRun);
    EXPECT_TRUE(run->isDone());
    // Only the local is left, though run is still held: a leaked copy would give more, one
    // destroyed twice fewer.
    EXPECT_EQ(alive, 1);
}
