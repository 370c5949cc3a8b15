/*
 * Checks how a screen is kept up to date by calls the player hasn't asked for. The fixture
 * registers a board with keepFresh, and its callback counts the replies shown; want() reports that
 * news is wanted, and asked() counts what reached the server. The tests play time forward between
 * the two and compare the counts, so the order of wishes, failures and seconds played is what they
 * are about.
 */
#include "net/KeepFresh.h"

#include "engine/ui/Ui.h"
#include "meta/DialogWorld.h"
#include "net/Call.h"

using namespace game;
using namespace std::chrono_literals;

namespace {

struct Board : DialogWorld {
    int shownTimes = 0, whileTouched = 0;

    Board() {
        logIn();
        addScreen<ScreenBase>("Board", "<Screen/>");
        screens.ChangeScreen("Board");
        waitFor("Board");
        keepFresh(*screens.GetScreenBase("Board"), NetworkManager::callGetMissionList,
                  [this](const Reply& reply) {
                      EXPECT_TRUE(reply->mission_progress);
                      ++shownTimes;
                      // Counts the replies that were shown while a finger was down; the expected
                      // number is none.
                      whileTouched += !Ui::get().touches.fingers().empty();
                  });
    }
    void want() { wantNews(NetworkManager::callGetMissionList); }
    long asked() { return timesAsked("mission/enumerate"); }
};

}  // namespace

TEST_F(Board, TakesNobodysTouch) {
    server->slowDown(1s);
    want();
    want();
    waitFor("the answer", [&] {
        // Checked at each look while the answer is under way, since a mask that came and went
        // would be missed afterwards.
        EXPECT_FALSE(fades.CheckMaskEnabled());
        return shownTimes == 1;
    });
    EXPECT_EQ(asked(), 1);

    want();
    pilot.play(0.5);
    // The answer is due about half a second into this hold of three. It has to wait for the finger
    // to go before it is shown.
    pilot.holdAt({300, 300}, 3);
    EXPECT_EQ(asked(), 2);
    pilot.play(0.5);
    EXPECT_EQ(shownTimes, 2);
    EXPECT_EQ(whileTouched, 0) << "it has changed under her finger";
}

TEST_F(Board, TellsOfNoFailureAndTriesAgainWhenWantedAnewOrAfterAMinute) {
    for (const char* trouble : {"ok", "title", "dropped"}) {
        const long before = asked();
        const int known = shownTimes;
        server->next(trouble, "mission/enumerate");
        want();
        pilot.play(5);
        EXPECT_EQ(asked(), before + 1) << trouble;
        EXPECT_FALSE(shows("DialogNetworkError")) << trouble;
        // A call of her own that goes well doesn't set off the new try: after 55 seconds there is
        // none, after 65 there is.
        result(NetworkManager::callGetStageListNoMask());
        pilot.play(50);
        EXPECT_EQ(asked(), before + 1) << "what she taps for would wait behind it";
        EXPECT_EQ(shownTimes, known);
        pilot.play(10);
        EXPECT_EQ(asked(), before + 2) << trouble;
        EXPECT_EQ(shownTimes, known + 1);

        server->next(trouble, "mission/enumerate");
        // A new wish doesn't wait for the minute: the first runs into the trouble, the second
        // brings the reply, so shownTimes grows by one.
        for (int times = 1; times <= 2; ++times) {
            want();
            pilot.play(1);
            EXPECT_EQ(asked(), before + 2 + times) << trouble;
        }
        EXPECT_EQ(shownTimes, known + 2);
    }
}

TEST_F(Board, HoldsUpHerOwnCallsOnceAMinuteWhereTheServerIsSilent) {
    const long before = asked();
    server->next("never", "mission/enumerate", 2);
    want();
    // After 15 + 1 + 50 + 1 = 67 seconds and three wishes there has been one question. The second
    // follows within the next 60.
    for (int seconds : {15, 50}) {
        pilot.play(seconds);
        want();
        pilot.play(1);
        EXPECT_EQ(asked(), before + 1);
    }
    pilot.play(60);
    EXPECT_EQ(asked(), before + 2);
}

TEST_F(Board, ShowsNothingOlderThanWhatSheHasTappedFor) {
    server->slowDown(1s);
    want();
    pilot.play(0.5);
    screens.AddDialog(ScreenName::PlayerInfo);
    pilot.play(3);
    // Her own call is answered after the board's question was, so the board's reply is out of date
    // when the dialog goes and must be dropped.
    result(call(NetworkManager::callGetMissionList));
    screens.RemoveScreen(ScreenName::PlayerInfo);
    pilot.play(2);
    EXPECT_EQ(shownTimes, 0);
}
