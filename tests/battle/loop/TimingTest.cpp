// The server's times against those that the client takes.
#include "battle/LiveWorld.h"

using namespace game;

namespace {

struct Timing : LiveWorld {};

// Fails when a motion or an after-effect has changed its length: see the sample server's Replay.
TEST_F(Timing, AWatchedLiveNeitherFallsBehindNorStandsIdle) {
    server->play("growing");
    logIn();
    enterTown();
    watch();
    waitForState(State::Battle);
    const ResponceLog log = battle.GetBattleLogManager().Currentbattlelog();
    const std::vector<data::result_process>& records = *log.GetProcess();
    float clock = 0;
    battle.GetTimeManager().OnTimeChanged.on(bag, [&](float time) { clock = time; });

    for (int next = 1; next < std::ssize(records); ++next) {
        const data::result_process& played = records[next - 1];
        SCOPED_TRACE(text(played.action, " of turn ", played.turn));
        waitFor("a record", [&] { return battle.currentPhase >= next; });
        float spare = records[next].pass_time - clock;
        EXPECT_GT(spare, -0.4);
        // The others leave time for what they have started.
        if (played.action.starts_with("attack")) EXPECT_LT(spare, 0.6);
        EXPECT_LT(spare, 2.6);
        EXPECT_EQ(battle.GetBattleSpeed(), 1);
    }
    waitForState(State::Judgment);
    EXPECT_NEAR(clock, log.GetBattleSecond(), 1);
}

TEST_F(Timing, ASlowMachineEndsAsManyLives) {
    logIn();
    enterTown();
    auto livesInStepsOf = [&](double step) {
        constexpr double kQuarterOfAnHour = 900;
        long before = timesAsked("battle/end");
        for (double passed = 0; passed < kQuarterOfAnHour; passed += step)
            ShellFixture::game.app.advance(step, [] { return 0; });
        return timesAsked("battle/end") - before;
    };
    long lives = livesInStepsOf(1 / 60.0);
    EXPECT_GT(lives, 10);
    EXPECT_NEAR(livesInStepsOf(0.2), lives, 1);  // one may be about to end
}

}  // namespace
