/*
 * Plays through the choice of areas and stages, and the dialogs that sell rights to challenge a
 * boss, against a running live and a test server. The fixture logs a player in, opens the screens
 * and puts a stage's row into a short string, so that a test can compare the whole row at once.
 * Tests then change the pool, the master, the clock or the server's next answer, and check that
 * the open screens follow. Where lives would disturb the counts or the server's answers, the
 * battle is stopped first.
 */
#include "battle/LiveWorld.h"
#include "battle_view/maps/ScreenBattleAreaSelect.h"
#include "battle_view/maps/ScreenBattleStageSelect.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "records/replies/BattleRecords.h"
#include "records/replies/ResponseBody.h"
#include "shell/screens/ScreenEvents.h"

using namespace game;

namespace {

struct Maps : LiveWorld {
    static constexpr int32_t kFirstStage = 60101;

    // A VIP in the third area, with tickets and prisms.
    void enterAsCustomer() {
        // The player has to be chosen before the login, which brings her data into the pool.
        server->play("customer");
        logIn();
        enter();
    }
    void enter() {
        enterTown();
        waitForState(State::Battle);
    }
    void openStages(int32_t area) {
        screens.ChangeScreen(ScreenName::BattleStageSelect, area);
        waitForStages();
    }
    void waitForStages() {
        // The screen can be in front before its list has come, so the stage button must show as
        // well.
        waitFor("the stages", [&] {
            return isInFront(ScreenName::BattleStageSelect) && shows("mButtonStageIcon");
        });
    }
    void open(const char* button, const char* screen) {
        pilot.tap(button);
        waitFor(screen);
    }
    void openAreas() {
        screens.ChangeScreen(ScreenName::BattleAreaSelect);
        waitFor(ScreenName::BattleAreaSelect);
    }
    void changeMaster(const std::function<void(data::SD_root&)>& change) {
        // The change is made to a copy, which then takes the master's place as a whole; whoever
        // holds the old master sees no change in it.
        auto master = std::make_shared<data::SD_root>(pool.getSDPoolAll());
        change(*master);
        pool.SetSDPool(master);
    }
    StageSelectList& stages() { return widget<StageSelectList>("mStageSelectList"); }

    // What shows in a stage's row; a button that can't be used is in brackets.
    std::string row(int index) {
        const auto& cells = stages().Cells();
        // A cell's place in Cells() says nothing of its stage, so it is sought by its DataIndex.
        // The index must be one that a cell holds at that moment, as the result is used without a
        // check.
        auto cell = std::ranges::find(cells, index, &QmrListViewCellBase::DataIndex);
        std::string seen;
        // The words come in the order of this table, whatever the layout, and expected strings
        // must keep to it. A locked stage gives "(go) (boss) lock": both buttons show but can't be
        // pressed, and the lock, being no button, has no brackets.
        for (auto [id, word] : {std::pair{"mButtonSelectStage", "go"},
                                {"mButtonBossChallenge", "boss"},
                                {"mButtonBulkBossChallenge", "bulk"},
                                {"mRockPlateObject", "lock"},
                                {"mIsNewcomerObject", "new"},
                                {"mBossOpenCountDownObject", "count"},
                                {"mIsSelectedObject", "here"},
                                {"mNextObject", "next"}}) {
            Object& part = *(*cell)->object().findByName(id);
            if (!part.isActive()) continue;
            bool isOff = part.get<Button>() && !part.get<Button>()->isInteractable();
            seen += (seen.empty() ? "" : " ") + (isOff ? text("(", word, ")") : word);
        }
        return seen;
    }
};

TEST_F(Maps, ShowHowThePlayerStandsWithEachStage) {
    enter();
    openStages(1);
    EXPECT_EQ(row(0), "go count here");
    EXPECT_EQ(row(1), "(go) (boss) lock");
    EXPECT_EQ(textOf("mTextObjectName"), "01");
    EXPECT_TRUE(shows("mLiveChuObject"));
    EXPECT_TRUE(shows("mStageSelectDecoObject"));
    EXPECT_FALSE(shows("mAreaSelectDecoObject"));

    // For this player the tap only brings a dialog and the mode stays off; the customer further
    // down can switch it on.
    pilot.tap("mButtonChangeBulkChallengeRights");
    waitFor(ScreenName::DialogMultipurpose);
    EXPECT_FALSE(widget<CustomToggle>("mToggleButtonChangeBulkChallengeRights").isOn());

    // The pool's own list is changed in place, so the screen learns of it only through
    // poolChanged(). The first boss counts as beaten, the second stage has just the wins its boss
    // needs, and the third stage's record is gone.
    auto& listed = pool.getPoolResult().battle->stage_list->stage;
    listed[0].boss_cleared = 1;
    listed[1].normal_cleared = listed[1].boss_needs;
    listed.erase(listed.begin() + 2);
    pool.poolChanged();
    // Asking for the second stage moves "next" there, while "here" stays on the first until
    // another live begins.
    battle.SetRequestID(Stage_Id, kFirstStage + 1);
    EXPECT_EQ(row(0), "go boss here");
    EXPECT_EQ(row(1), "go boss new next");
    EXPECT_EQ(row(2), "(go) (boss) lock");  // the server hasn't told of it
    EXPECT_TRUE(shows("mBossObject"));

    // The booked boss makes the requested stage 60101, but the second stage keeps its "next": the
    // lives go on there once the boss is over.
    StageSelectList::NextBossBattleReserve(stages().GetCellData()[0]);
    EXPECT_TRUE(battle.IsReserveBoss());
    EXPECT_EQ(battle.RequestedStageId(), kFirstStage);
    EXPECT_EQ(row(1), "go boss new next") << "after the boss";
}

TEST_F(Maps, LeadBackToTheFirstStageWhereTheNextLiveIs) {
    enterAsCustomer();
    openStages(pool.getCurrentAreaId());
    open("mButtonStageIcon", ScreenName::Quest);  // she is there already

    openStages(pool.getCurrentAreaId());
    open("mButtonAreaSelect", ScreenName::BattleAreaSelect);
    auto& areas = widget<AreaSelectList>("mAreaSelectList");
    // At the top the first area has a cell for certain, wherever the list had opened.
    areas.Controller().ResetCurrentScrollPosition(0);
    for (const auto* cell : areas.Cells()) {
        // Cells that aren't active are spares, and their index means nothing.
        if (!cell->isActive()) continue;
        auto& button = *cell->object().find<CustomButton>();
        // She is in the third area, so indices 0 to 2 can be entered and 3 can't.
        EXPECT_EQ(button.isEnabled(), cell->DataIndex < 3) << cell->DataIndex;
    }
    auto first = std::ranges::find(areas.Cells(), 0, &QmrListViewCellBase::DataIndex);
    (*first)->object().find<CustomButton>()->click();
    waitForStages();
    // The live runs in another area than the one that is open, so nothing here may mark it.
    EXPECT_FALSE(shows("mLiveChuObject"));
    EXPECT_FALSE(shows("mStageSelectDecoObject"));

    // Another stage than her own is asked about first, unlike the tap above that led straight to
    // the quest.
    open("mButtonStageIcon", ScreenName::DialogChangeStageConfirm);
    EXPECT_EQ(textOf("DialogChangeStageConfirm/mTextStageNumber"), "1-1");
    EXPECT_TRUE(shows("mItemIcon"));
    open("mButtonYes", ScreenName::Quest);
    // A yes only requests the stage. The current one changes with the next live, so the wait must
    // last as long as a live can.
    waitFor(
        "the live there", [&] { return pool.getCurrentStageId() == kFirstStage; }, kLongestLive);
}

// She books a boss of the first area, and then a live of the third.
TEST_F(Maps, FollowTheLivesBeneath) {
    enterAsCustomer();
    const int32_t area = pool.getCurrentAreaId(), stage = pool.getCurrentStageId();
    openStages(1);
    StageSelectList::NextBossBattleReserve(stages().GetCellData()[0]);
    openAreas();
    // Read after the booking: the one that is missing below was taken by the boss's live and not
    // by the booking.
    const int32_t rights = pool.getBossChallengeRightsNum();
    auto& areas = widget<AreaSelectList>("mAreaSelectList");
    // The selected area changes when the boss comes, but a list that scrolled along would pull the
    // row away from her.
    const float row = areas.Controller().currentScrollPosition();
    waitFor("the boss", [&] { return battle.isAgainstBoss(); }, kLongestLive);
    waitForState(State::Battle);
    EXPECT_EQ(areas.selected()->SDArea().ID, 1);
    EXPECT_EQ(areas.Controller().currentScrollPosition(), row) << "it stays under her finger";
    EXPECT_EQ(textOf("mTextTodayChallengeRights"), text("今日のボス挑戦 あと", rights - 1, "回"));

    openStages(area);
    EXPECT_FALSE(shows("mLiveChuObject"));
    auto& list = stages().Controller();
    // Scrolled away from where it opened, so that an unwanted jump back would show.
    list.ResetCurrentScrollPosition(1);
    publish(RequestedStageIdChangeEvent());  // as at each live, also for the same stage
    EXPECT_EQ(list.currentScrollPosition(), 1);
    // The stage list stays open throughout, and must mark the live by itself when the lives return
    // to this area.
    battle.SetRequestID(Stage_Id, stage);
    waitFor("the live there", [&] { return shows("mLiveChuObject"); }, kLongestLive);
}

TEST_F(Maps, ShowTheBossWhomTimeAwayHasBrought) {
    enter();
    // With the lives stopped, only the two hours away can win what the boss needs.
    battle.Stop();
    openStages(1);
    EXPECT_EQ(row(0), "go count here");
    // Started before the call, so that it is already waiting when the result of the time away
    // comes up and would cover the list.
    auto timeAway = start(bag, dismiss(ScreenName::LeftedResult));
    server->shiftClock(std::chrono::hours(2));
    result(call(NetworkManager::callBattlePass));
    waitFor("her", [&] { return row(0) == "go boss new here"; });
}

TEST_F(Maps, SweepInBulkModeAndForgetItAfterwards) {
    enterAsCustomer();
    openStages(1);
    Label& label = *widget<CustomButton>("mButtonChangeBulkChallengeRights").label();
    Color off = label.color();
    pilot.tap("mButtonChangeBulkChallengeRights");
    // In bulk mode the sweep button joins the row and the single challenge can't be pressed.
    EXPECT_EQ(row(0), "go (boss) bulk");
    EXPECT_NE(label.color(), off);

    int32_t rights = pool.getBossChallengeRightsNum();
    open("mButtonBulkBossChallenge", ScreenName::DialogMultipurpose);
    open("button_Type4_Yes", ScreenName::DialogResultBossChallenge);
    EXPECT_EQ(pool.getBossChallengeRightsNum(), rights - 1);
    // Closes the result and whatever lies over the stages, so that the back button can be reached.
    screens.RemoveScreenAll();

    open("mButtonBack", ScreenName::Quest);
    openStages(1);
    // Leaving the screen has ended the mode. The label found at the start is read again, so this
    // relies on the screen keeping its objects while it is away.
    EXPECT_EQ(row(0), "go boss");
    EXPECT_EQ(label.color(), off);
}

TEST_F(Maps, GoBackWithoutAStageListUnlessTheTitleIsNext) {
    enter();
    battle.Stop();  // it asks for stage lists, too
    // Area 0 has no stages to show, so the screen gives way to the quest.
    screens.ChangeScreen(ScreenName::BattleStageSelect, 0);
    waitFor(ScreenName::Quest);

    auto failWith = [&](const char* trouble, const char* button) {
        // Set before the screen opens, because opening it is what asks for the list.
        server->next(trouble, "battle/stage_list");
        screens.ChangeScreen(ScreenName::BattleStageSelect, 1);
        waitFor(ScreenName::DialogNetworkError);
        pilot.tap(button);
    };
    failWith("ok", "button_Type1_OK");
    waitFor(ScreenName::Quest);

    bool hasGoneBack = false;
    // Listens only from here on, as the quest that showed after the first failure would set the
    // flag.
    receive<QuestShownEvent>(bag, [&](const auto&) { hasGoneBack = true; });
    failWith("title", "button_Type3_ToTitle");
    waitFor(ScreenName::Initialize);
    EXPECT_FALSE(hasGoneBack);
    // The receiver holds a reference to hasGoneBack, which ends with this test body, while the bag
    // belongs to the fixture and lives longer.
    bag.clear();
}

TEST_F(Maps, DoWithoutAreasAndTickets) {
    // Changed before she enters, so that the screens are filled from the poorer master from the
    // start.
    changeMaster([](data::SD_root& master) {
        master.area.clear();
        std::erase_if(master.item,
                      [](const auto& item) { return item.usage == item_usage_DEF::BOSSTICKET; });
    });
    enterTown();
    openAreas();
    EXPECT_FALSE(shows("mAreaSelectDecoObject"));
    EXPECT_TRUE(shows("mImageMap"));
    pilot.tap("mButtonUseChallengeTicket");
    // Gives a dialog time to open, if the tap had wrongly led to one.
    pilot.play(1);
    EXPECT_TRUE(isInFront(ScreenName::BattleAreaSelect));
}

TEST_F(Maps, SellRightsOnceAndKeepTheCountAfterARefusal) {
    enterAsCustomer();
    openAreas();
    int64_t prisms = pool.getRealMoneyCoin();
    int32_t rights = pool.getBossChallengeRightsNum();
    open("mButtonAddChallengeRights", ScreenName::DialogPurchaseBossChallengeRights);
    pilot.tap("mButtonAdd");
    // These clicks follow each other with no time between them, as from several fingers at once.
    auto press = [&](const char* name, int times) {
        while (times-- > 0) widget<CustomButton>(name).click();
    };
    // The count starts at 0. One tap and ten clicks would make 11, but it stops at 6; four off
    // leave 2, which cost 20 prisms each.
    press("mButtonAdd", 10);
    EXPECT_EQ(textOf("mTextPurchaseNum"), "6");
    press("mButtonSub", 4);
    EXPECT_EQ(textOf("mTextConsumeCrystalNum"), "40");

    // The refusal must bring the dialog back with her 2 still chosen, and take nothing.
    server->next("ok", "battle/add_bossbattle");
    open("mButtonYes", ScreenName::DialogNetworkError);
    open("button_Type1_OK", ScreenName::DialogPurchaseBossChallengeRights);
    EXPECT_EQ(textOf("mTextPurchaseNum"), "2");

    // Two clicks make one purchase: with the refused one, the server has been asked twice, and 40
    // prisms are gone, not 80.
    press("mButtonYes", 2);
    waitFor(ScreenName::BattleAreaSelect);
    EXPECT_EQ(timesAsked("battle/add_bossbattle"), 2);
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms - 40);
    EXPECT_EQ(textOf("mTextTodayChallengeRights"), text("今日のボス挑戦 あと", rights + 2, "回"));

    // The third of the day costs more than she has.
    const_cast<data::SD_root&>(pool.getSDPoolAll()).bossbattle[2].money = 40000;
    open("mButtonAddChallengeRights", ScreenName::DialogPurchaseBossChallengeRights);
    EXPECT_FALSE(widget<CustomButton>("mButtonYes").isEnabled());
    pilot.tap("mButtonAdd");
    EXPECT_EQ(textOf("mTextConsumeCrystalNum"), "40000");
    // The second click must not bring a second dialog. It would come up within the second that is
    // waited after the cancel.
    press("mButtonYes", 2);
    waitFor(ScreenName::DialogMultipurpose);
    open("button_Type6_Cancel", ScreenName::DialogPurchaseBossChallengeRights);
    pilot.play(1);
    EXPECT_TRUE(isInFront(ScreenName::DialogPurchaseBossChallengeRights));
    EXPECT_EQ(timesAsked("battle/add_bossbattle"), 2);
}

// Lives that she has booked take prisms and tickets while she counts.
TEST_F(Maps, SellOnlyWhatThereIsAtThePriceThatShows) {
    enterAsCustomer();
    battle.Stop();
    openAreas();
    // Buys past the open dialog. The first number tells prisms (1) from tickets (0), and the
    // second is then a price or the ticket's item id. A failed assertion here leaves only the
    // lambda, and the test goes on.
    auto spend = [&](int payment, int price, int number) {
        ASSERT_TRUE(result(NetworkManager::callAddBossbattle(payment, price, number)));
    };
    auto expectRefusal = [&](const char* dialog) {
        // Counted before the tap, since the refusal has to come from the dialog itself, without a
        // call.
        const long calls = timesAsked("battle/add_bossbattle");
        open("mButtonYes", ScreenName::TextMessageCommon);
        waitFor(dialog);
        EXPECT_EQ(timesAsked("battle/add_bossbattle"), calls);
    };
    open("mButtonAddChallengeRights", ScreenName::DialogPurchaseBossChallengeRights);
    pilot.tap("mButtonAdd");
    // Two of the day's 6 are gone. The dialog goes on showing 20 until she says yes; then it asks
    // again with the third one's price, 40, and 4 left.
    spend(1, 40, 2);
    EXPECT_EQ(textOf("mTextConsumeCrystalNum"), "20");
    expectRefusal(ScreenName::DialogPurchaseBossChallengeRights);
    EXPECT_EQ(textOf("mTextConsumeCrystalNum"), "40");
    EXPECT_THAT(textOf("mTextAvailablePurchaseNumNote"), testing::HasSubstr("あと4回"));
    open("mButtonYes", ScreenName::BattleAreaSelect);

    // A new day's first one is cheaper again.
    open("mButtonAddChallengeRights", ScreenName::DialogPurchaseBossChallengeRights);
    pilot.tap("mButtonAdd");
    // The dialog can't know of the new day, so this time the server refuses. After that the same
    // yes goes through.
    server->shiftClock(std::chrono::hours(24));
    open("mButtonYes", ScreenName::DialogNetworkError);
    open("button_Type1_OK", ScreenName::DialogPurchaseBossChallengeRights);
    open("mButtonYes", ScreenName::BattleAreaSelect);

    const int32_t tickets = pool.getHaveBossChallengeTicketsNum();
    open("mButtonUseChallengeTicket", ScreenName::DialogConsumeBossChallengeTickets);
    // Chooses every ticket, so that the one spent next leaves her asking for more than she has.
    // The refusal lowers the choice to what is left, and the last yes uses it up.
    for (int32_t i = 0; i < tickets; ++i) pilot.tap("mButtonAdd");
    spend(0, pool.getBossChallengeTicketItemId(), 1);
    expectRefusal(ScreenName::DialogConsumeBossChallengeTickets);
    EXPECT_EQ(textOf("mTextHaveTicketsNum"), text(tickets - 1));
    open("mButtonYes", ScreenName::BattleAreaSelect);
    EXPECT_EQ(pool.getHaveBossChallengeTicketsNum(), 0);
}

TEST_F(Maps, TurnTicketsIntoRights) {
    enterAsCustomer();
    openAreas();
    int32_t rights = pool.getBossChallengeRightsNum();
    int32_t tickets = pool.getHaveBossChallengeTicketsNum();
    open("mButtonUseChallengeTicket", ScreenName::DialogConsumeBossChallengeTickets);
    for (int32_t i = 0; i < tickets; ++i) pilot.tap("mButtonAdd");
    open("mButtonYes", ScreenName::BattleAreaSelect);
    // Each ticket gives one right.
    EXPECT_EQ(textOf("mTextTodayChallengeRights"),
              text("今日のボス挑戦 あと", rights + tickets, "回"));

    // Without tickets the dialog still opens, but nothing in it can be pressed.
    open("mButtonUseChallengeTicket", ScreenName::DialogConsumeBossChallengeTickets);
    EXPECT_EQ(textOf("mTextHaveTicketsNum"), "0");
    for (const char* button : {"mButtonAdd", "mButtonSub", "mButtonYes"}) {
        EXPECT_FALSE(widget<CustomButton>(button).isEnabled()) << button;
    }
}

}  // namespace
