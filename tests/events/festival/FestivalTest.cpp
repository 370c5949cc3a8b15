/*
 * Plays a festival of gifts through its screen against a test server. The fixture moves the clock
 * on, chooses a player and fetches the home information before a test calls visit(); receive()
 * then takes one step's gifts. The tests compare the screen with the shared record pool, and some
 * put replies straight into that pool to change prisms, targets or gifts without a request.
 */
#include <gmock/gmock.h>

#include "common/icons/ItemIconGrid.h"
#include "meta/DialogWorld.h"
#include "records/replies/PlayerRecords.h"
#include "records/replies/RewardRecords.h"
#include "startup/HomeWorld.h"

using namespace game;

namespace {

constexpr const char* kGiving = "thanks/giving";

struct Festival : DialogWorld {
    Festival() {
        lockstep.skip(std::chrono::days(12));
        become("unranked");
        learnOfIt();
    }
    void learnOfIt() { result(call(NetworkManager::callHomeInfo)); }
    void visit() {
        screens.ChangeScreen(ScreenName::Festival);
        waitFor("textStepCount", [&] { return shows("textStepCount"); });
        pilot.play(0.5);
    }
    void leave() {
        screens.ChangeScreen(ScreenName::Initialize);
        waitForNoDialog();
    }
    // How many kinds of gifts its first page has shown.
    size_t receive() {
        pilot.tap("buttonReceipt");
        waitFor(ScreenName::DialogItemGet);
        size_t gifts = pilot.find("objGridContent")->childCount();
        pilot.tap("DialogItemGet/buttonOk");
        pilot.play(0.2);
        return gifts;
    }
};

TEST_F(Festival, SixStepsWithARestartBetweenTwo) {
    const int64_t prisms = pool.getRealMoneyCoin();
    visit();
    // The six limits drive the loop while step counts beside them from 1. In the third round the
    // screen must name step 3 and a target of 150 prisms, and give at most 7 kinds of gifts.
    for (int step = 1; size_t most : {3, 5, 7, 8, 9, 10}) {
        EXPECT_EQ(textOf("textStepCount"), text(step));
        EXPECT_THAT(textOf("textInfo0"), testing::StartsWith(text("ステップ", step)));
        EXPECT_EQ(textOf("textTargetGemCount"), text(step * 50));
        const size_t kinds = receive();
        EXPECT_EQ(kinds, pool.getPoolResult().anyreward_gets->size()) << "all on one page";
        EXPECT_LE(kinds, most);
        // The old value is compared, so what follows runs once, after the third step. The fourth
        // must then show in a client that has been restarted.
        if (step++ != 3) continue;
        leave();
        restart();
        learnOfIt();
        visit();
    }
    EXPECT_TRUE(shows("textFinished") && shows("imageOver"));
    EXPECT_FALSE(shows("buttonReceipt") || shows("CharacterUnit"));
    EXPECT_EQ(textOf("textStepCount"), "6");
    EXPECT_GE(pool.getRealMoneyCoin(), prisms);
    EXPECT_EQ(pool.getItemHaveNum(40101), 1);

    start(bag, call(NetworkManager::callThanksGiving));
    waitFor("DialogNetworkError");
}

TEST_F(Festival, TheTargetMustBeHeldToTheLastPrism) {
    const int64_t held = pool.getRealMoneyCoin();
    // The target is first one prism more than she holds, then exactly that: with 500 held, 501
    // leaves 1 missing and 500 lets her tap. The second round does not leave, as the checks below
    // need the open screen.
    for (int missing : {1, 0}) {
        PoolFixture::reply(pool,
                           text(R"({"openevents": {"thanks": {"ID": 1, "gra": {"info0": "NO_SUCH-1",
                                      "need_prism1": )",
                                held + missing, "}}}}"));
        visit();
        EXPECT_EQ(canTap("buttonReceipt"), missing == 0);
        EXPECT_EQ(shows("textRemainGemClear"), missing == 0);
        if (missing) EXPECT_EQ(textOf("textRemainGemCount"), "1");
        if (missing) leave();
    }
    // Lives that she has booked are paid while she looks at it.
    ASSERT_TRUE(result(NetworkManager::callAddBossbattle(1, 20, 1)));
    pilot.play(0.2);
    EXPECT_FALSE(canTap("buttonReceipt"));
    EXPECT_EQ(textOf("textRemainGemCount"), "20");
}

TEST_F(Festival, CountsAlsoThePrismsThatMovedUnderALock) {
    visit();
    start(bag, NetworkManager::callAddBossbattle(1, 20, 1));
    server->next("ok", kGiving);
    widget<CustomButton>("buttonReceipt").click();
    acceptError();
    pilot.play(0.5);
    EXPECT_EQ(textOf("textHaveGemCount"), text(pool.getRealMoneyCoin())) << "before a refusal";

    {
        // The lock ends with this block, before time is played, so the count has to catch up with
        // a change made while input was locked.
        InputLock lock;
        PoolFixture::reply(pool, R"({"payservices": [{"moneyfree": 90}]})");
    }
    pilot.play(0.2);
    EXPECT_EQ(textOf("textHaveGemCount"), "90");
}

TEST_F(Festival, TheShowCannotBeLeftAndEndsInItsOwnGifts) {
    screens.AddParts(ScreenName::Footer);
    visit();
    server->next("ok", kGiving);
    pilot.tap("buttonReceipt");
    acceptError();
    pilot.play(0.5);
    EXPECT_EQ(textOf("textStepCount"), "1");

    server->next("late", kGiving);  // carried out, and too late for the client
    pilot.tap("buttonReceipt");
    waitFor("the time-out", [&] { return shows("DialogNetworkError"); }, 15);
    // The server has already carried out the first request, so this one repeats it. Together they
    // may raise the step only from 1 to 2.
    pilot.tap("DialogNetworkError/button_Type4_Retry");
    waitFor("canvasGroupAfterEffect", [&] { return shows("canvasGroupAfterEffect"); });
    EXPECT_FALSE(shows("buttonMenuIn")) << "the way to other screens";
    screens.OnBackKey();
    // Puts a single foreign gift into the shared result in mid-show. More than one entry in the
    // grid shows that the dialog still lists the step's own gifts.
    PoolFixture::reply(pool, R"({"anyreward_gets": [{"item_id": 40301, "num": 1}],
                                 "pc": {"vip_level": 1, "_was_viplevelup": 1}})");
    waitFor(ScreenName::DialogItemGet);
    EXPECT_TRUE(screens.CheckDisable(ScreenName::VipLevelUp));  // it waits for the gifts' end
    EXPECT_GT(pilot.find("objGridContent")->childCount(), 1u);

    screens.RemoveScreenAll();  // not by the player
    pilot.play(0.2);
    EXPECT_TRUE(!shows("canvasGroupAfterEffect") && shows("buttonMenuIn"));
    EXPECT_EQ(textOf("textStepCount"), "2");
    EXPECT_EQ(pool.getPoolResult().pc->flags.thanx.at(0).vv.at(1), 1);
    waitFor(ScreenName::VipLevelUp);
}

using NoFestival = HomeWorld;

// None of the Festival fixture's preparation runs here, and the screen has to lead home by itself.
TEST_F(NoFestival, ItsScreenLeadsHome) {
    enterTown();
    screens.ChangeScreen(ScreenName::Festival);
    pilot.play(3);
    EXPECT_TRUE(hasArrived());
}

}  // namespace
