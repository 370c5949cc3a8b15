// The main roads through the game, whatever way the server has of writing its answers.
#include <gmock/gmock.h>

#include "records/replies/PlayerRecords.h"
#include "shell/screens/ScreenName.h"
#include "world/life/Habits.h"

using namespace game;

namespace {

// Each case plays the same journey under one way of speaking. The steps share a single game, so
// the counts and the pool carry over from one step to the next.
struct Dialects : testing::TestWithParam<const char*>, world::Habits {
    Dialects() : Habits(world::Lockstep::kNoon) {}

    // The wait is met by the first raid news that she answers in the whole test, so it serves once
    // per game.
    void danceUntilARaidIsFound() {
        server().order("raid", 0);
        goTo(Live);
        waitFor("the news of a raid", [&] { return timesAnswered(ScreenName::RaidDiscovery) > 0; });
    }
    void buyPrisms() {
        goHome();
        tap({"btn_Charge1", "ScreenCharge/mButtonBuy", kYes, "mButtonPay", kOk,
             "ScreenCharge/mButtonOk"});
        settle();
        EXPECT_EQ(pool().getRealMoneyCoin_Yusyou(), 60);
    }
    void joinAGuildAndLeaveIt() {
        joinTheBeginnersGuild();
        tap({"Button_Leave", "button_Type5_Yes", kOk});
        waitFor("button_GuildSearch");
        EXPECT_EQ(pool().getGuildId(), "");
    }
};

}  // namespace

TEST_P(Dialects, LeadHerWhereSheWantsToGo) {
    startTheGame();
    // The server belongs to the game that startTheGame() builds, so it can be told how to speak
    // only now, before her first tap.
    server().speak(GetParam());
    server().play("drawer");
    for (const char* button : world::kWayIn) tap({button});
    passTheTitle();
    const std::string name = pool().getPlayerName();
    EXPECT_NE(name, "");
    danceUntilARaidIsFound();
    draw("mButtonGacha_x1");
    buyPrisms();
    joinAGuildAndLeaveIt();
    danceAtTheRaid();
    EXPECT_EQ(pool().getPlayerName(), name);
    // A dialect has to be read at the first attempt: one that only gets through after a retry
    // fails here.
    EXPECT_EQ(timesAnswered(ScreenName::DialogNetworkError), 0);
}
// The parameter becomes part of the test's name, so a new value may hold only letters, digits and
// underscores.
INSTANTIATE_TEST_SUITE_P(Server, Dialects,
                         testing::Values("brackets", "nulls", "terse", "forgetful"),
                         [](const auto& info) { return info.param; });
