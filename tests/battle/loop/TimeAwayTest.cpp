/*
 * Checks that gold earned while the player was away is reported to her in full and once. The
 * fixture adds up the gold in the server's battle/pass answers, while isHomeAgain() closes the
 * dialogs that come up, notes them and adds up the gold shown in the reports. The tests move the
 * clock, disturb the answers or change screens in between, and then compare the two sums. As the
 * sums run on within a test, one that wants a fresh start has to reset them.
 */
#include "battle/LiveWorld.h"
#include "records/replies/BattleRecords.h"

using namespace game;
using namespace std::chrono_literals;
using testing::ElementsAre;

namespace {

// Holds what the server has paid for lives that nobody has watched against what she reads of them.
struct TimeAway : LiveWorld {
    TimeAway() : LiveWorld(960, 540) {
        pilot.frameTime = 0.1;
        // The answer is parsed only to read its gold and goes on to the client unchanged.
        server->rewrite("battle/pass", [this](const auto&, const std::string& text) {
            data::responsebody reply;
            parseJson(text, reply);
            paid += reply.battle->pass->log.all_gold;
            return text;
        });
    }
    void sleepFor(std::chrono::seconds time) { lockstep.skip(time); }
    void leaveAndPass(std::chrono::hours time) {
        SceneManager::Instance().ReturnToTitle();
        waitFor(ScreenName::Initialize);
        sleepFor(time);
    }
    // She closes what comes up, after a nap over each.
    bool isHomeAgain(std::chrono::seconds nap = 0s) {
        constexpr std::pair<const char*, const char*> kButtons[] = {
            {ScreenName::LoginStartDashBonus, "buttonOutView"},
            {ScreenName::LoginBonus, "buttonOutView"},
            {ScreenName::DialogWebView, "buttonClose"},
            {ScreenName::LeftedResult, "Button_OK"}};
        // One call can close several dialogs, if each comes to the front in the order of the list.
        // It is meant to be called again and again until it returns true.
        for (auto [id, button] : kButtons) {
            if (!isInFront(id)) continue;
            sleepFor(nap);
            pilot.play(2);
            // The nap must not have closed or covered the dialog.
            EXPECT_TRUE(isInFront(id)) << id;
            // This compares pointers, so the ids in kButtons have to come from ScreenName itself.
            // The gold is read before the tap that closes the report.
            if (id == ScreenName::LeftedResult) told += gold();
            read.push_back(id);
            // The screen is part of the path because two of the dialogs have a button of the same
            // name.
            pilot.tap(text(id, "/", button));
        }
        return hasArrived();
    }
    int64_t gold() const {
        std::string number = textOf("DialogLeftedResult/Text_GetMoney");
        // stoll stops at the first comma: "12,345" would be read as 12.
        std::erase(number, ',');
        return std::stoll(number);
    }

    int64_t paid = 0, told = 0;
    std::vector<std::string> read;
};

TEST_F(TimeAway, IsToldOnceWhereverSheWas) {
    for (const char* screen :
         {ScreenName::RaidBattleTop, ScreenName::CityHome, ScreenName::Quest, ScreenName::Jinei,
          ScreenName::Gacha, ScreenName::Souko, ScreenName::Chat, ScreenName::Etc, ScreenName::Shop,
          ScreenName::Mission, ScreenName::Guild, ScreenName::Festival, ScreenName::PvpTop,
          ScreenName::StorySelect, ScreenName::BattleAreaSelect}) {
        SCOPED_TRACE(screen);
        leaveAndPass(21h);  // until the next noon
        become("raids");
        SceneManager::Instance().SetScene(SceneName::MAIN);
        waitFor("home", [&] { return isHomeAgain(); });
        // Coming home has already brought a report on the 21 hours, which must not count for the
        // screen under test.
        read.clear();
        paid = told = 0;
        screens.ChangeScreen(screen);
        waitFor(screen, [&] { return isInFront(screen); });
        pilot.play(2);

        // With the 21 hours above this makes a day, so every screen is tried at about the same
        // time of day.
        sleepFor(3h);
        pilot.play(3);
        isHomeAgain();  // where no result may open, it waits for home
        screens.ChangeScreen(ScreenName::CityHome);
        waitFor("home", [&] { return isHomeAgain(); });
        pilot.play(3);
        EXPECT_THAT(read, ElementsAre(ScreenName::LeftedResult));
        // Without this, a report that never had anything to tell would pass as 0 equal to 0.
        EXPECT_GT(paid, 10000);
        EXPECT_EQ(told, paid);
    }
}

// Two minutes pass over each dialog in turn, the report included. Its gold is read after the nap,
// so it must still match all that was paid by then.
TEST_F(TimeAway, OutlastsAMinuteAwayOverWhateverComesAfterTheLogin) {
    leaveAndPass(20h);
    logIn();
    bringBonuses();
    SceneManager::Instance().SetScene(SceneName::MAIN);
    waitFor("home", [&] { return isHomeAgain(2min); }, 60);
    pilot.play(3);
    EXPECT_THAT(read, ElementsAre(ScreenName::LoginStartDashBonus, ScreenName::LoginBonus,
                                  ScreenName::DialogWebView, ScreenName::LeftedResult));
    EXPECT_GT(paid, 0);
    EXPECT_EQ(told, paid);
}

TEST_F(TimeAway, IsToldLaterWhereHomeWouldHaveToWait) {
    leaveAndPass(20h);
    logIn();
    server->slowDown(4s);
    SceneManager::Instance().SetScene(SceneName::MAIN);
    waitFor("home", [&] { return isHomeAgain(); }, 30);
    // With each answer slowed down she gets home before the report is there, and it must not have
    // been shown on the way.
    EXPECT_THAT(read, testing::IsEmpty());
    server->slowDown(0s);
    // Being home isn't enough, since the report may open later. isHomeAgain() stands first because
    // it is the one that closes the report and fills `read`.
    waitFor("the report", [&] { return isHomeAgain() && !read.empty(); });
    EXPECT_THAT(read, ElementsAre(ScreenName::LeftedResult));
    EXPECT_GT(paid, 0);
    EXPECT_EQ(told, paid);
}

TEST_F(TimeAway, IsToldEvenIfItsAnswerComesTooLate) {
    leaveAndPass(20h);
    logIn();
    server->next("late", "battle/pass");
    SceneManager::Instance().SetScene(SceneName::MAIN);
    waitFor("the report", [&] { return isHomeAgain() && !read.empty(); }, 30);
    EXPECT_THAT(read, ElementsAre(ScreenName::LeftedResult));
    EXPECT_EQ(told, paid);
}

TEST_F(TimeAway, IsToldInTheMorningThoughTheServerWasSilentInTheEvening) {
    enterTown();
    server->next("never", "battle/pass", 2);
    sleepFor(2min);
    pilot.play(22);
    sleepFor(8h);
    waitFor(ScreenName::LeftedResult);
    waitFor("home", [&] { return isHomeAgain(); });
    EXPECT_EQ(told, paid);
}

// She leaves the first two reports by changing the screen, without their button, so they are not
// in `read`. The one she closes at last has to cover both hours for the sums to agree.
TEST_F(TimeAway, IsToldAgainUntilSheHasClosedItHerself) {
    enterTown();
    for (const char* screen : {ScreenName::Etc, ScreenName::Souko}) {
        sleepFor(1h);
        waitFor(ScreenName::LeftedResult);
        screens.ChangeScreen(screen);
        waitFor(screen, [&] { return isInFront(screen); });
    }
    screens.ChangeScreen(ScreenName::CityHome);
    waitFor("home", [&] { return isHomeAgain(); });
    EXPECT_THAT(read, ElementsAre(ScreenName::LeftedResult));
    EXPECT_EQ(told, paid);
}

TEST_F(TimeAway, IsToldEvenIfItsAnswerIsLostWhileSheIsAwayAgain) {
    enterTown();
    server->next("lost", "battle/pass");
    sleepFor(3h);
    // A single frame at this frame time: she is away again before the answer can be dealt with.
    pilot.play(0.1);
    sleepFor(2min);
    waitFor(ScreenName::LeftedResult);
    waitFor("home", [&] { return isHomeAgain(); });
    EXPECT_THAT(read, ElementsAre(ScreenName::LeftedResult));
    EXPECT_GT(paid, 0);
    EXPECT_EQ(told, paid);
}

TEST_F(TimeAway, IsToldWhereSheStaysThoughHerDeviceWakesBeforeItsNetwork) {
    enterTown();
    for (const char* trouble : {"dropped", "never"}) {
        SCOPED_TRACE(trouble);
        server->next(trouble, "battle/pass", 2);
        // Only the list starts anew for each trouble; paid and told run on and must agree as
        // totals.
        read.clear();
        sleepFor(3h);
        waitFor("the report", [&] { return isHomeAgain() && !read.empty(); }, 90);
        EXPECT_GT(paid, 0);
        EXPECT_EQ(told, paid);
    }
}

TEST_F(TimeAway, IsToldThoughItsAnswerIsSlowWhileSheWaitsForAnother) {
    enterTown();
    server->next("late", "battle/pass");
    sleepFor(3h);
    pilot.play(4);
    server->next("never", "presentbox/list");
    start(bag, NetworkManager::callPresentGetList());
    waitFor("the failure", [&] { return isInFront(ScreenName::DialogNetworkError); }, 15);
    // isHomeAgain() doesn't know this dialog, so it is closed by hand; the report has to come up
    // after it.
    pilot.tap("button_Type2_Close");
    waitFor("the report", [&] { return isHomeAgain() && !read.empty(); }, 15);
    EXPECT_GT(paid, 0);
    EXPECT_EQ(told, paid);
}

}  // namespace
