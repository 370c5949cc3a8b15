/*
 * Runs the everyday battle loop through whole lives and checks its timing, its replay clock and
 * what remains when it is left or stopped. The helpers move two kinds of time: pilot.play lets the
 * game run on for some seconds, while lockstep.skip makes the clock jump, as when the app sleeps.
 * Tests count the requests sent to see that no live is started or ended twice, and that a return
 * to the title leaves nothing running.
 */
#include <SDL_keycode.h>

#include "battle/crowd/TraficPerson.h"
#include "battle/loop/LoopWorld.h"
#include "battle/skills/BattleMessage.h"
#include "battle_view/log/ScreenBattleMessage.h"
#include "engine/platform/Platform.h"
#include "shell/display/CameraManager.h"
#include "shell/sound/MySoundManagerScript.h"

using namespace game;
using namespace std::chrono_literals;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

struct Loop : LoopWorld {
    // Gives the last time the replay reported within these seconds, or 0 if it reported none,
    // which is how a stopped clock is told from a paused one. The listener goes with the local
    // bag, before now does.
    float replayClockAfter(double seconds) {
        Bag listening;
        float now = 0;
        battle.GetTimeManager().OnTimeChanged.on(listening, [&](float time) { now = time; });
        pilot.play(seconds);
        return now;
    }
    // The jump has to lie between the two events, so that the game learns of it on waking; the
    // second afterwards lets it react.
    void sleepFor(std::chrono::seconds time) {
        Ui::get().platform.paused.raise();
        lockstep.skip(time);
        Ui::get().platform.resumed.raise();
        pilot.play(1);
    }
    static bool isSeen() { return CameraManager::Instance().battleCamera->object().isActive(); }
    std::string atHome(const std::string& label) {
        return pilot.find("ScreenCityHome/" + label)->get<Label>()->text();
    }
};

TEST_F(Loop, ANewPlayerWatchesThreeWinsGrowsAndReturnsToALiveInFullSwing) {
    int wins = 0;
    int64_t gold = pool.getGameMoney();
    // Wins and gold are added up from the server's own answers, so the pool is checked against
    // what was promised and not against itself.
    answer("battle/end", [&](auto& result) {
        wins += recordIn(result, "end").at("is_win") == 1;
        gold += recordIn(result, "end").at("reward").at("medal").as_int64();
    });
    std::vector<std::string> lines;
    receive<BattleMessageEvent>(bag, [&](const auto& line) { lines.push_back(line.message); });
    enterTown();
    std::string goldBefore = atHome("text_GameMoney"), rankBefore = atHome("text_PlayerLevel");
    watch();
    bool wasMasked = false;
    // The comma samples the mask at each poll, so one masked moment during the three lives is
    // remembered, while the wait itself ends on the wins.
    waitFor(
        "three wins", [&] { return wasMasked |= fades.CheckMaskEnabled(), wins == 3; },
        3 * kLongestLive);
    EXPECT_FALSE(wasMasked);
    EXPECT_EQ(MySoundManagerScript::Instance().currentbgm, 2);
    waitForState(State::Finish);
    EXPECT_EQ(pool.getGameMoney(), gold);
    EXPECT_THAT(lines, Contains(HasSubstr("市長")));
    EXPECT_EQ(menu().bossChallenge(), BattleMenu::BossChallenge::Possible);
    EXPECT_THAT(litArrows(), ElementsAre(1, 1, 1, 0, 0, 0, 0, 0, 0, 0));

    pilot.press(SDLK_ESCAPE);
    waitFor("home", [&] { return hasArrived(); });
    EXPECT_NE(atHome("text_GameMoney"), goldBefore);
    EXPECT_NE(atHome("text_PlayerLevel"), rankBefore);
    waitForAction("attack_agent");
    EXPECT_FALSE(isSeen());
    // Neither a new request nor an earlier phase may show on her return: the same live has gone on
    // unseen.
    size_t calls = sent.size();
    int played = battle.currentPhase;
    watch();
    pilot.play(2);
    EXPECT_TRUE(isSeen());
    EXPECT_GT(battle.currentPhase, played);
    EXPECT_EQ(sent.size(), calls);
    picture("back_at_the_live");

    // The footer leaves the live's camera on.
    auto isLogOpenAfterATap = [&] {
        pilot.tapAt({20, 540});
        pilot.play(1);
        return !screens.GetScreen<ScreenBattleMessage>(ScreenName::BattleMessage)->isHide;
    };
    auto goTo = [&](const char* button, const char* screen) {
        pilot.tap("ScreenFooter/buttonMenuIn");
        pilot.play(1);
        pilot.tap(button);
        waitFor(screen);
        pilot.play(3);
    };
    goTo("ScreenFooter/buttons6", ScreenName::Etc);
    EXPECT_FALSE(isSeen());
    EXPECT_FALSE(isLogOpenAfterATap());
    MySoundManagerScript& sound = MySoundManagerScript::Instance();
    bool wasHeard = false;
    // Listens at each poll until the live ends, since a sound could be over before a single check
    // at the end.
    auto listen = [&] {
        wasHeard |= sound.AttachSESource.isPlaying() || sound.AttachVoiceSource.isPlaying();
        return battle.BattleState == State::Finish;
    };
    waitFor("the end", listen, kLongestLive);
    EXPECT_FALSE(wasHeard);
    goTo("ScreenFooter/buttons1", ScreenName::Quest);
    waitFor("the next live", [] { return !hud().isCurtainClosed(); });
    EXPECT_TRUE(isLogOpenAfterATap());
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Loop, CountsDownToTheServersTimeAndGivesWayToASecondRun) {
    begin();
    DateTime due =
        pool.GetEstimateFinishBattle() +
        std::chrono::seconds(battle.GetBattleLogManager().Currentbattlelog().GetWaitTime());
    // Leaves a little over four seconds: with 95.6 to go, 95 - 4 = 91 are skipped and 4.6 remain,
    // enough for the countdown to show 3, 2, 1 and 0.
    lockstep.skip(std::chrono::floor<std::chrono::seconds>(due - pool.getNowTime()) - 4s);
    skip();
    std::string shown;
    waitFor(
        "the next start",
        [&] {
            std::string number = textOf("nextBattleUntilTimeText");
            // Each number is polled many times but added once: 3, 3, 2 becomes 32. An empty text
            // adds nothing, as each string ends with it.
            if (!shown.ends_with(number)) shown += number;
            return timesAsked("battle/start") == 2;
        },
        30);
    EXPECT_THAT(shown, testing::EndsWith("3210"));
    EXPECT_GE(pool.getNowTime(), due);

    awaitLive();
    watch();
    hurry();
    waitFor("the curtain", [&] { return timesAsked("battle/start") == 3; }, 20);
    // Starts a second run while the first is at its curtain. The clock must then keep a single
    // pace, and the next change of lives bring one end and one start.
    battle.BattleInit();
    battle.BattlePlay();
    awaitLive();
    EXPECT_FALSE(isCurtainDrawn());
    EXPECT_NEAR(replayClockAfter(3), 3, 0.25);
    sent.clear();
    nextLive();
    EXPECT_THAT(sent, ElementsAre("battle/end 60101", "battle/start 60101 0 0"));
}

TEST_F(Loop, NoLiveWaitsForHoursByWhichTheServersClockWasAhead) {
    server->suspend("battle/pass");  // nobody has been away
    server->shiftClock(10h);
    begin();
    // The live was begun on a clock ten hours ahead. Now that the clock is back, the next start
    // still has to come within one live's length.
    server->shiftClock(0s);
    waitFor("the next start", [&] { return timesAsked("battle/start") == 2; }, kLongestLive);
}

TEST_F(Loop, NoLiveWaitsForHoursByWhichServersDisagree) {
    for (const char* method : {"battle/start", "battle/end", "battle/stage_list"}) {
        answer(method, [](auto& result) {
            if (auto* records = result.if_contains("battles_modified"))
                records->at(0).at("next_battle_time") = INT32_MAX;
        });
    }
    begin();
    waitFor("the next start", [&] { return timesAsked("battle/start") == 2; }, 2 * kLongestLive);
}

// --- the clock ---

TEST_F(Loop, ASkipEndsClockPhaseAndWalksAndTheNextReplayRunsAtItsOwnPace) {
    begin();
    waitForAction("add_visitor");
    pilot.play(0.7);
    auto places = [] {
        std::vector<float> heights;
        for (TraficPerson* person : Engine::get().root().findAll<TraficPerson>())
            heights.push_back(person->object().localPosition().y);
        return heights;
    };
    lockstep.skip(2min);
    // Two skips at once end one live: the first reports true, and the second finds nothing left to
    // end.
    auto first = start(bag, battle.BattleskipEvent()),
         second = start(bag, battle.BattleskipEvent());
    EXPECT_EQ(first->result(), true);
    EXPECT_EQ(second->result(), false);
    std::vector<float> stopped = places();
    int played = battle.currentPhase;
    // Zero means that the clock has reported no time at all since the skip, not that it stands at
    // the start.
    EXPECT_EQ(replayClockAfter(1), 0);
    EXPECT_EQ(places(), stopped);
    EXPECT_EQ(battle.currentPhase, played);

    awaitLive();
    EXPECT_NEAR(replayClockAfter(3), 3, 0.25);

    // It waits for the end of a gathering, and between two lives for the next.
    waitForAction("attack_result");
    int gathering = battle.currentPhase;
    skip();
    EXPECT_GT(battle.currentPhase, gathering);
    lockstep.skip(2min);

    waitForState(State::Finish);
    // Asked for between two lives, this skip applies to the next one. That live ends before its
    // first phase, so the third end call comes within 20 seconds and the phase is 0.
    auto early = start(bag, battle.BattleskipEvent());
    waitFor("the next end", [&] { return timesAsked("battle/end") == 3; }, 20);
    EXPECT_EQ(battle.currentPhase, 0);
}

TEST_F(Loop, TheReplayCatchesUpAfterAShortStopAndIsSkippedAfterALongOne) {
    begin();
    float before = replayClockAfter(1);
    battle.TweenPauseAll();
    // A paused clock goes on reporting the time at which it stopped, while a skipped one falls
    // silent.
    EXPECT_EQ(replayClockAfter(14), before);
    battle.TweenPlayAll();
    // The replay makes up the lost 14 seconds at triple speed, then double, then returns to its
    // normal pace.
    for (float speed : {3.f, 2.f, 1.f}) {
        pilot.play(1);
        waitFor("a speed", [&] { return battle.GetTimeManager().GetBattleSpeed() == speed; }, 20);
    }
    EXPECT_NEAR(battle.GetTimeManager().GetElapsedTime(), replayClockAfter(0.1), 6);

    long asked = timesAsked("battle/pass");
    // With the next battle already due, a sleep of 59 seconds leaves the live running and one of
    // 60 ends it. Further down the time is moved 100 seconds later, and the same 60 seconds leave
    // the live alone.
    pool.getBattleData()->next_battle_time -= 120;
    sleepFor(59s);
    EXPECT_TRUE(battle.IsBattleStart());
    sleepFor(60s);
    EXPECT_EQ(timesAsked("battle/end"), 1);

    awaitLive();
    pool.getBattleData()->next_battle_time += 100;
    sleepFor(60s);
    EXPECT_TRUE(battle.IsBattleStart());
    EXPECT_EQ(timesAsked("battle/pass"), asked + 2);

    int64_t gold = pool.getGameMoney();
    sleepFor(1h);
    awaitLive();
    EXPECT_EQ(timesAsked("battle/pass"), asked + 3);
    EXPECT_GT(pool.getLeftedResultBattleCount(), 20);
    EXPECT_GT(pool.getGameMoney(), gold);
    EXPECT_TRUE(isInFront(ScreenName::LeftedResult));
    EXPECT_THAT(complaints, IsEmpty());
}

// --- stopping ---

TEST_F(Loop, TheTitleCanBeReachedInEveryPhaseAndTheNextLoginStartsClean) {
    auto isPlaying = [](AESetting::AfterEffectName name) {
        return [name] { return hud().GetAfterEffectObj(name).CheckPlay(); };
    };
    auto isIn = [&](State state) { return [&, state] { return battle.BattleState == state; }; };
    long starts = 0;
    // hasCome is polled until the phase is there; isAfterLive marks phases that are reached by
    // skipping the live first.
    struct Phase {
        const char* name;
        std::function<bool()> hasCome;
        bool isAfterLive = false;
    };
    // The order counts: the first two phases come before a live has begun, and the loop tells them
    // from the others by their place.
    const Phase phases[] = {
        {"building the field", [&] { return battle.isPlaying; }},
        {"the fetch", [&] { return timesAsked("battle/start") > starts; }},
        {"the gathering", isPlaying(AESetting::Trail_Player)},
        {"the end call", isIn(State::Judgment), true},
        {"the countdown", [] { return !textOf("nextBattleUntilTimeText").empty(); }, true},
        {"the curtain", isPlaying(AESetting::TransitionIn), true},
    };
    for (const Phase& phase : phases) {
        SCOPED_TRACE(phase.name);
        starts = timesAsked("battle/start");
        sent.clear();
        SceneManager::Instance().SetScene(SceneName::MAIN);
        if (&phase > phases + 1) {
            awaitLive();
            EXPECT_THAT(sent, ElementsAre("battle/start 60101 0 0"));
            // Booked so that the return to the title has something to clear, which is checked
            // below.
            reserveBoss();
            if (phase.isAfterLive) skip();
        }
        waitFor(phase.name, phase.hasCome, kLongestLive);
        SceneManager::Instance().ReturnToTitle();
        waitFor(ScreenName::Initialize);
        // Five seconds without a further call show that no part of the old loop is still at work
        // behind the title.
        size_t calls = server->asked().size();
        pilot.play(5);
        EXPECT_EQ(server->asked().size(), calls);
        EXPECT_FALSE(battle.isPlaying || battle.IsReserveBoss());
        EXPECT_FALSE(battle.GetBattleLogManager().Currentbattlelog().GetProcess());
        EXPECT_FALSE(onField<BattleUIManager>());
        logIn();
    }
    begin();
    EXPECT_THAT(complaints, IsEmpty());
}

}  // namespace
