// From the first live to the next stage, and all the ways to pay, as a player goes them.
#include <map>

#include "battle/LiveWorld.h"
#include "battle_view/maps/StageSelectList.h"
#include "battle_view/menu/QuestDialogs.h"
#include "battle_view/results/BossResultGetItemList.h"

using namespace game;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

using BossChallenge = BattleMenu::BossChallenge;
constexpr int32_t kFirstStage = 60101;

// Drives the quest screens by taps, as a player would. Call enter() before the other helpers,
// because they rely on the town and the quest screen being up. Most steps end in a wait, since
// screens and lives take game time to change.
struct QuestWalk : LiveWorld {
    void enter() {
        // Started before the town is entered, so that the first interlude is already dealt with.
        start(bag, skipInterludes());
        enterTown();
        watch();
        waitForState(State::Battle);
        waitFor(ScreenName::Quest);
    }
    Routine<> skipInterludes() {
        // Never ends by itself. It looks once at the start and then once per frame, and the
        // co_await hands control back in between. LevelUp is not among the screens it removes, so
        // rank-ups are left to passRankUp().
        for (;; co_await frames(1)) {
            for (const char* id :
                 {ScreenName::Adventure, ScreenName::SpotTutorial, ScreenName::LeftedResult}) {
                if (screens.CurrentFrontmostScreenId() == id) screens.RemoveScreen(id);
            }
        }
    }
    std::string textOf(const std::string& name) {
        // Waits before it looks up the label, because find() is dereferenced at once.
        waitFor(name, [&] { return shows(name); });
        return pilot.find(name)->get<Label>()->text();
    }
    void yes() { pilot.tap("DialogMultipurpose/button_Type4_Yes"); }
    void openMap() {
        pilot.tap("questButton");
        waitFor("the stages", [&] { return shows("mButtonStageIcon"); });
        waitFor(ScreenName::BattleStageSelect);
    }
    void waitForBoss() {
        waitFor(
            "the boss", [&] { return battle.isAgainstBoss() && battle.IsBattleStart(); },
            2 * kLongestLive);
    }
    // Gives what the boss has left, by item.
    std::map<std::string, int32_t> acceptBossResult() {
        waitFor(
            "the result", [&] { return isInFront(ScreenName::DialogResultBossChallenge); },
            kLongestLive);
        std::map<std::string, int32_t> drops;
        // Read before the OK button closes the dialog. Counts are added up, so an item spread over
        // several cells gives one total.
        for (const auto& drop : pilot.find("itemList")->get<BossResultGetItemList>()->GetDatas())
            drops[drop.item_id] += drop.Count;
        pilot.tap("DialogResultBossChallenge/okButton");
        return drops;
    }
    // Taps its way through one that shows.
    void passRankUp() {
        // Does nothing when no rank-up shows, so it can be called on the chance of one. ASSERT_LT
        // gives up after eight taps, but returns from this helper only and not from the test.
        for (int taps = 0; !screens.CheckDisable(ScreenName::LevelUp); ++taps) {
            ASSERT_LT(taps, 8);
            pilot.tapAt({100, 100});
            pilot.play(1.2);
        }
    }
    void waitThroughRankUps(const char* what, const std::function<bool()>& condition) {
        // The wait ends on whichever comes first. If it was a rank-up, that is tapped away and the
        // wait starts anew, until the condition itself holds.
        while (!condition()) {
            waitFor(
                what, [&] { return condition() || isInFront(ScreenName::LevelUp); },
                2 * kLongestLive);
            if (!condition()) passRankUp();
        }
    }
};

TEST_F(QuestWalk, ANewPlayerBeatsHerFirstBossAndGoesBack) {
    // This walk lets go of noRankUps and expects LevelUp screens on its way; the other walks keep
    // it and use plain waits.
    noRankUps.reset();
    enter();
    BattleMenu& menu = field<BattleMenu>();
    for (int wins = 1; wins <= 3; ++wins) {
        // Checked at the start of each round, after 0, 1 and 2 wins: the boss stays closed until
        // the third win is in.
        EXPECT_EQ(menu.bossChallenge(), BossChallenge::Still);
        waitThroughRankUps("a win", [&] { return pool.getBossChallengeProgress() == wins; });
        waitForState(State::Finish);
        EXPECT_EQ(std::ranges::count(litArrows(), 1), wins);
    }
    waitForState(State::Battle);
    passRankUp();
    // The button swells and shrinks, so the test waits for a moment when it is larger than 1.2.
    waitFor("the pulse", [&] { return pilot.find("bossButtonBG_2")->scale.x > 1.2f; });

    // Booking takes nothing yet. The right is spent when the boss live begins, which is why the
    // count is compared once after the booking and again after the start.
    int32_t rights = pool.getBossChallengeRightsNum();
    pilot.tap("bossBattleButton");
    yes();
    waitFor("the booking", [&] { return shows("bossBooked"); });
    EXPECT_EQ(pool.getBossChallengeRightsNum(), rights);
    waitThroughRankUps("the boss",
                       [&] { return battle.isAgainstBoss() && battle.IsBattleStart(); });
    passRankUp();
    EXPECT_EQ(pool.getBossChallengeRightsNum(), rights - 1);
    // Taken before the result is accepted, since the LevelUp screen must show this rank as the
    // previous one.
    int32_t rank = pool.getPlayerLevel();
    EXPECT_FALSE(acceptBossResult().empty());
    waitFor(ScreenName::LevelUp);
    EXPECT_EQ(textOf("textRankPrevious"), text("Rank ", rank));
    EXPECT_EQ(textOf("textRankCurrent"), text("Rank ", pool.getPlayerLevel()));
    passRankUp();

    waitForState(State::Battle);
    // Beating the boss moves the player one stage on, where the challenge is closed again until
    // new wins are gathered.
    EXPECT_EQ(pool.getCurrentStageId(), kFirstStage + 1);
    EXPECT_EQ(menu.bossChallenge(), BossChallenge::Still);
    openMap();
    std::vector<int> stages;
    for (const auto& cell : pilot.find("mStageSelectList")->get<StageSelectList>()->GetCellData())
        stages.push_back(cell.mStageStatus);
    // Cuts the list to its first three stages, so the check does not depend on how many follow.
    stages.resize(3);
    using enum StageSelectPartsCellData::STAGE_STATUS;
    EXPECT_THAT(stages, ElementsAre(BOSS_DESTROY, STAGE_OPEN, NOT_OPEN));
    pilot.tap("mButtonStageIcon");
    pilot.tap("DialogChangeStageConfirm/mButtonYes");
    // Waiting for Battle alone could be met by the live that is being left, so its Finish has to
    // be seen first.
    waitForState(State::Finish);
    waitForState(State::Battle);
    EXPECT_EQ(pool.getCurrentStageId(), kFirstStage);
}

TEST_F(QuestWalk, AVipWithoutRightsPaysInEveryWay) {
    // Must come before logIn(), so that the login already gets the answers of this scenario.
    server->play("no_rights");
    logIn();
    enter();
    // Serves as a ledger: the test changes purse by hand with each payment and compares all four
    // amounts with the pool, so a payment that also touches another amount fails.
    struct Purse {
        int64_t prisms;
        int32_t tickets, rights, bossesToBuy;
        bool operator==(const Purse&) const = default;
    };
    auto pooled = [&] {
        return Purse{pool.getRealMoneyCoin(), pool.getHaveBossChallengeTicketsNum(),
                     pool.getBossChallengeRightsNum(), pool.getBossChallengeChargingRightNum()};
    };
    Purse purse = pooled();
    ASSERT_EQ(purse.rights, 0);
    // Captures purse by reference, so each call compares the dialog with the amounts expected at
    // that moment.
    auto expectCostDialog = [&] {
        EXPECT_THAT(textOf("itemTitleName"), testing::EndsWith(text(" ", purse.tickets)));
        EXPECT_THAT(textOf("leftCount"), HasSubstr(text("残り", purse.bossesToBuy, "回")));
    };

    // A boss for a ticket, and skipped.
    pilot.tap("bossBattleButton");
    expectCostDialog();
    pilot.tap("itemExcuteButton");
    yes();
    waitForBoss();
    --purse.tickets;
    EXPECT_EQ(pooled(), purse);
    pilot.tap("skipButton");
    // An item that was not dropped adds 0, because operator[] creates a missing entry with that
    // value.
    purse.prisms += acceptBossResult()["99999"];  // for the first win
    waitForState(State::Battle);

    // The same for prisms, from the list.
    openMap();
    // Brings the list to its first position and gives it a moment to move, so the tap below meets
    // a button in place.
    pilot.find("mStageSelectList")
        ->get<StageSelectList>()
        ->Controller()
        .ResetCurrentScrollPosition(0);
    pilot.play(0.1);
    pilot.tap("mButtonBossChallenge");
    expectCostDialog();
    pilot.tap("prismExcuteButton");
    EXPECT_THAT(textOf("DialogMultipurpose/text_MainMassage"), HasSubstr("20"));
    yes();
    waitForBoss();
    // A boss for prisms costs 20 and one of the purchases left, while tickets and rights stay as
    // they are.
    purse.prisms -= 20, --purse.bossesToBuy;
    EXPECT_EQ(pooled(), purse);
    acceptBossResult();
    waitForState(State::Battle);

    // Two rights.
    pilot.tap("mButtonAreaSelect");
    pilot.tap("mButtonAddChallengeRights");
    for (int i = 0; i < 2; ++i) pilot.tap("mButtonAdd");
    // The price is read from the dialog, and before the Yes button closes it. Two rights also use
    // up two of the same purchases that a boss for prisms does.
    purse.prisms -= std::stoi(textOf("mTextConsumeCrystalNum"));
    purse.rights += 2, purse.bossesToBuy -= 2;
    pilot.tap("mButtonYes");
    waitFor(ScreenName::BattleAreaSelect);
    EXPECT_THAT(textOf("mTextTodayChallengeRights"), HasSubstr("あと2回"));
    EXPECT_EQ(pooled(), purse);

    // A sweep, beside a live that goes on.
    int32_t stage = pool.getCurrentStageId();
    screens.ChangeScreen(ScreenName::BattleStageSelect, 1);
    waitFor("the stages", [&] { return shows("mButtonStageIcon"); });
    pilot.tap("mButtonChangeBulkChallengeRights");
    pilot.tap("mButtonBulkBossChallenge");
    EXPECT_THAT(textOf("DialogMultipurpose/text_MainMassage"), HasSubstr("あと2回"));
    yes();
    EXPECT_FALSE(acceptBossResult().empty());
    // A sweep takes one right and gives a result at once. The live under way must still be running
    // afterwards, on the same stage.
    --purse.rights;
    EXPECT_EQ(pooled(), purse);
    EXPECT_TRUE(battle.IsBattleStart());
    EXPECT_EQ(pool.getCurrentStageId(), stage);

    // The free bullet live, and a paid one.
    pilot.tap("ScreenBattleStageSelect/mButtonBack");
    pilot.tap("fastQuestButton");
    yes();
    // A price above 0 appears once the free one has been used, and the unchanged purse shows that
    // it cost nothing.
    waitFor("its price", [&] { return pool.GetUsePayingStone() > 0; });
    EXPECT_EQ(pooled(), purse);
    // The price is taken off before paying, as the pool may hold another one afterwards.
    purse.prisms -= pool.GetUsePayingStone();
    pilot.play(1);
    pilot.tap("fastQuestButton");
    pilot.tap("prismExcuteButton");
    yes();
    waitFor(ScreenName::Quest);
    EXPECT_EQ(pooled(), purse);

    // The header and a fresh login agree.
    pilot.tap("backButton");
    EXPECT_EQ(textOf("text_RealMoneyCoin"), text(purse.prisms));
    // Stops the live first, so that none is running while the login fills the pool again. The
    // amounts then come from the server and must match those counted along the way.
    battle.Stop();
    logIn();
    EXPECT_EQ(pooled(), purse);
}

TEST_F(QuestWalk, ABossWhoseStartOrEndFailsCostsNothingMoreAndShowsNoResult) {
    server->play("no_rights");
    logIn();
    enter();
    int32_t tickets = pool.getHaveBossChallengeTicketsNum();
    auto book = [&] {
        pilot.tap("bossBattleButton");
        pilot.tap("itemExcuteButton");
        yes();
    };
    // After the error the player must be back in an ordinary live with the quest screen in front.
    auto acceptError = [&] {
        waitFor(
            "the error", [&] { return isInFront(ScreenName::DialogNetworkError); }, kLongestLive);
        pilot.tap("DialogNetworkError/button_Type1_OK");
        waitForState(State::Battle);
        EXPECT_TRUE(isInFront(ScreenName::Quest));
        EXPECT_FALSE(battle.isAgainstBoss());
    };
    // Sets the next answer to battle/start and so has to precede the booking. The ticket is kept
    // and the boss stays open, which lets the second booking below go through.
    server->next("ok", "battle/start");
    book();
    acceptError();
    EXPECT_EQ(pool.getHaveBossChallengeTicketsNum(), tickets);
    EXPECT_EQ(field<BattleMenu>().bossChallenge(), BossChallenge::Possible);

    book();
    waitForBoss();
    // Set once the boss is running and before the skip, which brings on battle/end. The ticket
    // went at the start, so the failed end neither returns it nor takes another.
    server->next("ok", "battle/end");
    pilot.tap("skipButton");
    acceptError();
    EXPECT_EQ(pool.getHaveBossChallengeTicketsNum(), tickets - 1);
}

}  // namespace
