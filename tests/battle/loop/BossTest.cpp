/*
 * Plays the battle loop with a boss challenge booked in it, and checks which requests go out,
 * which screen lies in front and which music is heard. A test brings the loop to a live from which
 * the boss can be booked, books one, moves on live by live and reads the outcome. The second
 * fixture adds a story before the fight and one after the win, so that the replay has to wait
 * behind a cover. A booking made while a fetch is under way has to wait for a later one.
 */
#include "battle/loop/LoopWorld.h"
#include "battle/loop/ScreenQuest.h"
#include "battle_view/field/BattleSound.h"
#include "engine/platform/Platform.h"
#include "records/master/MasterData.h"
#include "shell/dialogs/DialogCommonInputField.h"
#include "shell/sound/MySoundManagerScript.h"
#include "story/scenario/StoryPlayParams.h"
#include "story/scenario/WriteScenario.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using Challenge = BattleMenu::BossChallenge;

namespace {

struct Bosses : LoopWorld {
    // The count is taken before hurry, so that a battle/start asked earlier in the test can't pass
    // for the awaited one.
    void awaitFetch() {
        long starts = timesAsked("battle/start");
        hurry();
        waitFor("the fetch", [&] { return timesAsked("battle/start") > starts; }, 20);
    }
    void awaitCaption(const std::string& part) {
        waitFor(part, [&] { return textOf("commonText").find(part) != std::string::npos; }, 15);
    }
};

TEST_F(Bosses, OneIsFoughtSkippedAndRewardedOnceAndTheNextStageOpens) {
    beginAtBoss();
    watch();
    waitFor("her button", [] { return menu().bossChallenge() == Challenge::Possible; });
    reserveBoss();
    nextLive();
    // Keeps the boss's own start alone, so that the exact list checked at the end begins with it.
    // The list mustn't be empty here.
    sent.erase(sent.begin(), sent.end() - 1);
    EXPECT_THAT(textOf("commonText"), HasSubstr("ボス戦"));
    EXPECT_EQ(menu().bossChallenge(), Challenge::Reserved);
    EXPECT_EQ(music(), 10);
    waitForAction("attack_agent");
    picture("boss");

    const ResponceLog& log = battle.GetBattleLogManager().Currentbattlelog();
    ASSERT_TRUE(log.CurrentBattleIsWin());
    // Gold and estimated end are read before the skip, which changes what they are compared with.
    // With 100 before and a medal of 5 she must end at 105; a reward paid twice would make it 110.
    int64_t gold = pool.getGameMoney();
    DateTime end = pool.GetEstimateFinishBattle();
    skip();
    waitForState(State::Finish);
    gold += log.GetRewards()->medal;
    EXPECT_EQ(pool.getStageData(kSecondStage)->is_open, 1);
    EXPECT_EQ(menu().bossChallenge(), Challenge::Possible);
    awaitLive();
    EXPECT_LT(pool.getNowTime(), end);  // the skip has gained her time
    EXPECT_EQ(pool.getGameMoney(), gold);
    // The first number is the stage and the second the boss flag: one start with 1, one end, then
    // the newly opened 60102 with 0, so the booking is used up.
    EXPECT_THAT(
        sent, ElementsAre("battle/start 60101 1 0", "battle/end 60101", "battle/start 60102 0 0"));
    EXPECT_EQ(menu().bossChallenge(), Challenge::Still);
    EXPECT_TRUE(isInFront(ScreenName::DialogResultBossChallenge));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Bosses, ASkipAfterHerEndLeavesTheNextLiveAlone) {
    start(bag, dismiss(ScreenName::DialogResultBossChallenge));
    server->play("no_rights");  // a VIP, who may skip
    logIn();
    begin();
    watch();
    reserveBoss();
    nextLive();
    // The tap has to fall between the boss's end and the next start. The second played afterwards
    // gives a skip that was kept too long time to show itself.
    waitForState(State::Finish);
    pilot.tap("skipButton");
    awaitLive();
    pilot.play(1);
    EXPECT_TRUE(battle.IsBattleStart());
}

TEST_F(Bosses, TheResultWaitsForAPageAndAFailedSweepHasNone) {
    addScreen<ScreenBase>(ScreenName::DialogResultBossChallenge, "<Screen/>");
    addScreen<ScreenBase>(ScreenName::DialogHelp, "<Screen/>");
    beginAtBoss();
    reserveBoss();
    nextLive();
    battle.SetRequestID(Stage_Id, kFirstStage);  // she wants to stay
    // The page is open when the boss's live ends, so the result stays behind it while the loop
    // goes on, and comes once the page is removed.
    screens.AddDialog(ScreenName::DialogHelp);
    nextLive();
    EXPECT_EQ(sent.back(), "battle/start 60101 0 0");
    EXPECT_TRUE(isInFront(ScreenName::DialogHelp));
    screens.RemoveScreen(ScreenName::DialogHelp);
    waitFor(ScreenName::DialogResultBossChallenge);
    screens.RemoveScreen(ScreenName::DialogResultBossChallenge);

    battle.StratBossSoutou(kFirstStage, 1);  // which this server refuses
    putUpWith("the refusal", [&] { return messages == 1; });
    pilot.play(1);
    EXPECT_TRUE(isInFront(ScreenName::CityHome));
    EXPECT_TRUE(battle.IsBattleStart());
}

TEST_F(Bosses, AChallengeCountsInTheMissionsThatAreOpen) {
    beginAtBoss();
    screens.ChangeScreen(ScreenName::Mission);
    waitFor(ScreenName::Mission);
    auto shows = [&](const char* progress) {
        return std::ranges::any_of(
            screens.GetScreenBase(ScreenName::Mission)->object().findAll<Label>(),
            [&](Label* label) { return label->text() == progress; });
    };
    waitFor("the missions", [&] { return shows("達成度：0/2"); });
    reserveBoss();
    nextLive();
    waitFor("her first of two challenges", [&] { return shows("達成度：1/2"); });
}

TEST_F(Bosses, OneReservedDuringAFetchIsKeptShownAndFoughtOnce) {
    beginAtBoss();
    for (bool doesFetchFail : {false, true}) {
        // Laid before awaitFetch, so that the trouble meets the very request during which the boss
        // is booked.
        if (doesFetchFail) server->next("ok", "battle/start");
        awaitFetch();
        // The request under way was sent without the boss flag, so a normal live comes first and
        // the booking stays Reserved. The next start carries 1, and the one after it 0.
        reserveBoss();
        awaitLive();
        EXPECT_EQ(battle.GetCurrentType(), Normal);
        EXPECT_EQ(menu().bossChallenge(), Challenge::Reserved);
        awaitCaption("ボス戦");
        nextLive();
        EXPECT_EQ(sent.back(), "battle/start 60101 1 0");
        nextLive();
        EXPECT_EQ(sent.back(), "battle/start 60102 0 0");
    }

    reserveBoss();
    battle.SetRequestID(Stage_Id, kSecondStage);  // takes it back
    EXPECT_EQ(menu().bossChallenge(), Challenge::Still);
    nextLive();
    EXPECT_EQ(sent.back(), "battle/start 60102 0 0");
}

TEST_F(Bosses, ANewRankIsToldWhileOneIsBookedButNotOverHerResult) {
    beginAtBoss();
    watch();
    noRankUps = nullptr;
    auto isRankTold = [&] { return isInFront(ScreenName::LevelUp); };
    reserveBoss();
    pool.setNeedPlayerLevelUpView(1);
    waitFor("the new rank", isRankTold);
    // The flag calls for the screen, so it is lowered first; otherwise the same rank could be told
    // again.
    pool.resetNeedPlayerLevelUpView();
    screens.RemoveScreen(ScreenName::LevelUp);

    nextLive();
    ASSERT_TRUE(battle.isAgainstBoss());
    skip();
    waitFor("her result", [&] { return isInFront(ScreenName::DialogResultBossChallenge); });
    pool.setNeedPlayerLevelUpView(1);
    pilot.play(2);
    EXPECT_FALSE(isRankTold());
    screens.RemoveScreen(ScreenName::DialogResultBossChallenge);
    waitFor("the new rank", isRankTold);
}

TEST_F(Bosses, AStageThatWasChosenBeforeComesAfterOneThatOpensNone) {
    start(bag, dismiss(ScreenName::DialogResultBossChallenge));
    beginAtBoss();
    // This win already opens the second stage, so the bosses in the loop below open nothing that
    // could replace her choice.
    reserveBoss();
    nextLive();
    battle.SetRequestID(Stage_Id, kFirstStage);
    nextLive();

    for (bool isBossRefused : {false, true}) {
        battle.SetRequestID(Stage_Id, kSecondStage);
        reserveBoss();
        // A refused boss has no live of its own, so a single nextLive reaches the normal one;
        // after a boss that was fought it takes two. Either way the start names 60102, chosen
        // before the booking.
        if (isBossRefused) server->next("ok", "battle/start");
        nextLive();
        if (!isBossRefused) nextLive();
        EXPECT_EQ(sent.back(), "battle/start 60102 0 0");
        battle.SetRequestID(Stage_Id, kFirstStage);
        nextLive();
    }
}

// --- their stories ---

struct BrokenStory : ScreenBase {
    void OnEnabledScreen() override { throw std::runtime_error("no script"); }
};

struct BossStory : Bosses {
    // The first stage gets the stories of later ones.
    BossStory() {
        writeScenario(folder, "short", "CityBgm | STORY_TENSION\n「{player_name}の出番です」");
        // The pool hands its rows out as const. They are changed before beginAtBoss, so that the
        // loop finds the new locks from its first live on.
        for (auto& row : const_cast<data::SD_root&>(pool.getSDPoolAll()).scenario) {
            if (row.lock_value != 60103 && row.lock_value != 60105) continue;
            // Both locks, 60103 and 60105, become that of the first stage, which gives its boss a
            // story before the fight and one after the win.
            row.lock_value = kFirstStage;
            row.adventure_id = "short";
        }
        beginAtBoss();
        watch();
        reserveBoss();
    }
    void awaitStory() {
        hurry();
        waitFor("the story", [&] { return isInFront(ScreenName::Adventure); }, 20);
    }
    // Needs a boss fight that is running or has just been won. The result's okButton leads on to
    // the story, and the skip is tapped only when the page's icon shows.
    void passStoryAfterTheWin() {
        waitFor("her result", [&] { return isInFront(ScreenName::DialogResultBossChallenge); }, 60);
        pilot.tap("DialogResultBossChallenge/okButton");
        waitFor("the story after the win", [&] { return shows("page/iconbr"); }, 60);
        pilot.tap("ScreenStoryPlayer/skip");
    }
    void waitForMusic(int number) {
        waitFor("music", [=] { return MySoundManagerScript::Instance().currentbgm == number; });
    }
    bool isCovered() { return screens.GetScreen<ScreenQuest>(ScreenName::Quest)->isCovered(); }
};

TEST_F(BossStory, HoldsTheReplayUntilItEnds) {
    awaitStory();
    // Five seconds without a tap: the replay must still be in Prepare, behind the cover, with the
    // story's track 15 instead of the live's 10.
    pilot.play(5);
    EXPECT_EQ(pilot.find("page/text")->get<Label>()->text(), pool.getPlayerName() + "の出番です");
    EXPECT_EQ(battle.BattleState, State::Prepare);
    EXPECT_TRUE(isCovered());
    EXPECT_TRUE(BattleSound::IsStoryPlay());
    EXPECT_EQ(music(), 15);
    pilot.tap("tapArea");
    awaitLive();
    EXPECT_FALSE(isCovered());
    waitForMusic(10);

    hurry();
    waitForState(State::Finish);
    EXPECT_FALSE(AdventureBattleBefore().HasAdvData(kFirstStage));
    passStoryAfterTheWin();
    waitForMusic(2);
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(BossStory, WaitsWhileThePlayerTypes) {
    screens.AddDialog(ScreenName::DialogInputField, ArgumentDialogCommonInputField());
    // The dialog keeps back the boss but not the loop: a normal live comes in between, and the
    // story follows later.
    nextLive();
    EXPECT_EQ(battle.GetCurrentType(), Normal);
    screens.RemoveScreen(ScreenName::DialogInputField);
    awaitStory();
}

TEST_F(BossStory, LeavesTheMusicToTheScreenWhereItComes) {
    // Track 12 belongs to home and 10 to the boss's live. The story plays 15 over either screen,
    // and when it ends the track of the screen in front has to return.
    screens.ChangeScreen(ScreenName::CityHome);
    waitForMusic(12);
    awaitStory();
    waitForMusic(15);
    pilot.tap("tapArea");
    waitForMusic(12);
    awaitLive();
    watch();
    waitForMusic(10);
    screens.ChangeScreen(ScreenName::CityHome);
    waitForMusic(12);

    hurry();
    passStoryAfterTheWin();
    waitForMusic(12);
}

TEST_F(BossStory, GivesWayToHerMusicBeforeTheReplayHasBegun) {
    screens.ChangeScreen(ScreenName::CityHome);
    awaitStory();
    waitForMusic(15);
    pilot.tap("tapArea");
    // Aims at the gap between the end of the story and the start of the replay; the Prepare check
    // below proves it was hit.
    waitFor("its end", [] { return !BattleSound::IsStoryPlay(); });
    watch();
    EXPECT_EQ(battle.BattleState, State::Prepare);
    waitForMusic(10);
}

TEST_F(BossStory, LeavesTheMusicToARaidThatHasBegun) {
    boost::json::value live;
    // Keeps the battle of the latest battle/start, which serves below as the answer to the raid's
    // start.
    answer("battle/start", [&](auto& result) { live = result.at("battle"); });
    server->suspend("battle/raid_start");
    answer("battle/raid_start", [&](auto& result) { result["battle"] = live; });
    awaitStory();
    screens.RemoveScreen(ScreenName::Adventure);
    awaitLive();
    // Stacked while the boss is still being fought, so that his result and the second story come
    // during the raid and mustn't change its music.
    battle.SetBattleTypeStack(Raid);
    nextLive();
    ASSERT_EQ(battle.GetCurrentType(), Raid);
    passStoryAfterTheWin();
    waitFor("its end", [] { return !BattleSound::IsStoryPlay(); });
    pilot.play(3);
    EXPECT_EQ(music(), 10);
}

TEST_F(BossStory, NeverLeavesTheReplayWaitingOrCovered) {
    start(bag, dismiss(ScreenName::DialogResultBossChallenge));
    // The client isn't told that she has been beaten, so that her story comes every time.
    for (const char* method : {"battle/start", "battle/end", "battle/stage_list", "battle/pass"})
        answer(method, [](auto& result) { result["battle"].as_object().erase("stage_list"); });

    // It is taken away.
    awaitStory();
    screens.RemoveScreen(ScreenName::Adventure);
    awaitLive();
    EXPECT_FALSE(isCovered());
    EXPECT_FALSE(BattleSound::IsStoryPlay());

    // The boss waits for another story, and hers gives way to one that comes late.
    reserveBoss();
    screens.AddScreen(ScreenName::Adventure, StoryPlayParams{"short"});
    nextLive();
    EXPECT_EQ(battle.GetCurrentType(), Normal);
    EXPECT_EQ(menu().bossChallenge(), Challenge::Reserved);
    screens.RemoveScreen(ScreenName::Adventure);

    hurry();
    waitFor("the cover", [&] { return isCovered(); }, 20);
    // This time the cover is already up when the other story comes. The boss's replay has to begin
    // all the same, and uncovered.
    screens.AddScreen(ScreenName::Adventure, StoryPlayParams{"short"});
    awaitLive();
    EXPECT_EQ(battle.GetCurrentType(), Boss);
    EXPECT_FALSE(isCovered());
    screens.RemoveScreen(ScreenName::Adventure);

    // A long pause skips the battle behind it.
    reserveBoss();
    awaitStory();
    pilot.play(1);
    // The clock jumps between the two events, as when the app sleeps. Three minutes are enough to
    // end the live behind the open story.
    Ui::get().platform.paused.raise();
    lockstep.skip(std::chrono::minutes(3));
    Ui::get().platform.resumed.raise();
    waitForState(State::Finish);
    EXPECT_FALSE(isCovered());
    screens.RemoveScreen(ScreenName::Adventure);
    awaitLive();

    // It can't be opened.
    screens.DestroyScreen(ScreenName::Adventure);
    reserveBoss();
    // Registered after the old screen has been destroyed, so that the next story to be opened is
    // made anew from the table and throws.
    ScreenTable::add<BrokenStory>(ScreenName::Adventure);
    nextLive();
    EXPECT_EQ(battle.GetCurrentType(), Boss);
    EXPECT_FALSE(isCovered());
    EXPECT_THAT(complaints, ElementsAre(HasSubstr("no script")));
    pilot.play(1);
}

}  // namespace
