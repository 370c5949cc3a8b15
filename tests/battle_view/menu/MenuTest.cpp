// The menu of the live, and what its buttons cost.
#include "battle/LiveWorld.h"
#include "battle_view/BattleTemplates.h"
#include "battle_view/log/ScreenBattleMessage.h"
#include "battle_view/menu/BattleEquipeView.h"
#include "battle_view/menu/QuestDialogs.h"
#include "pool/PoolFixture.h"

using namespace game;
using testing::HasSubstr;

namespace {

using BossChallenge = BattleMenu::BossChallenge;
constexpr const char* kCost = ScreenName::DialogSelectCostResource;

struct Menu : LiveWorld {
    void watchAs(const std::string& player) {
        HomeWorld::become(player);
        enterTown();
        watch();
        waitForState(State::Battle);
        waitFor(ScreenName::Quest);
        // Read last, when the login has filled the pool, as the number that later checks count
        // down from.
        tickets = pool.getHaveBossChallengeTicketsNum();
    }
    BattleMenu& menu() const { return field<BattleMenu>(); }
    template <class T>
    T& part(const std::string& name, Object* below = nullptr) const {
        T* found;
        // Looks below the menu unless told otherwise. The dialogs are not part of it, so their
        // buttons are found through the pilot.
        Binder(below ? *below : menu().object()).bind(name, found);
        return *found;
    }
    bool isOn(const char* button) const { return part<Button>(button).isInteractable(); }
    // Gives what was asked.
    std::string answer(const std::string& button) {
        waitFor(ScreenName::DialogMultipurpose);
        // Read before the tap, which closes the dialog and takes the text with it.
        std::string question = textOf("DialogMultipurpose/text_MainMassage");
        pilot.tap("DialogMultipurpose/button_" + button);
        pilot.play(0.5);
        return question;
    }
    std::string yes() { return answer("Type4_Yes"); }
    void acceptError() {
        pilot.tap("DialogNetworkError/button_Type1_OK");
        // After an error the choice of payment comes back, and callers go on from there.
        waitFor(kCost);
    }
    void openCost(const ScreenInformation& information) {
        screens.AddDialog(kCost, information);
        waitFor(kCost);
    }
    // Hours of lives may raise her rank.
    void passRankUp() {
        waitFor(ScreenName::LeftedResult);
        pilot.tap("DialogLeftedResult/Button_OK");
        pilot.play(1);
        // Called whether or not the rank has risen, so a test needn't know how much the lives have
        // brought.
        screens.RemoveScreen(ScreenName::LevelUp);
        waitFor(ScreenName::Quest);
    }

    int32_t tickets = 0;  // for bosses, at first
};

TEST_F(Menu, ShowsWhatTheLiveTellsIt) {
    watchAs("before_boss");
    battle.Stop();
    // Her boss isn't open yet: the tap brings a message instead of a booking. Being on a button,
    // it doesn't bring the log either.
    pilot.tap("bossBattleButton");
    waitFor(ScreenName::TextMessageCommon);
    waitFor(ScreenName::Quest);
    EXPECT_TRUE(field<ScreenBattleMessage>().isHide);

    // The rates stand on both sides of each border: 100 is a band of its own, 99 to 71 the middle
    // one, and 70 down to 0 the lowest. Two digits are padded with a space, and 0 is written as a
    // dash.
    for (auto [rate, band, text] : {std::tuple(100, 0, "#98ff8d"),
                                    {99, 1, "#f4ae44"},
                                    {71, 1, " 71%"},
                                    {70, 2, "#f44444"},
                                    {0, 2, "-"}}) {
        menu().UpdateStageName(rate);
        EXPECT_EQ(part<Image>("winRateBg").sprite, menu().winrateBgSprite[band]) << rate;
        EXPECT_THAT(textOf("winrateText"), HasSubstr(text));
    }

    // There are ten arrows, 0 to 9. The count of 12 and the arrows -1 and 10 lie just outside and
    // must do no harm, while arrow 9 has to light up.
    menu().ChangeArrowActive(12);
    for (int arrow : {-1, 9, 10}) menu().ChangeBossProgressBar(arrow, 1, 0.1f);
    menu().SetBossChallengeData(BossChallenge::Possible);
    pilot.play(0.7);
    EXPECT_EQ(part<Image>("bossProgressArrow9").alpha(), 1);
    Image& wave = part<Image>("bossButtonBG_2");
    // Measured 0.7 seconds into the wave. Had the second call begun it anew, it would be smaller a
    // quarter of a second later, not larger.
    float size = wave.object().scale.x;
    menu().SetBossChallengeData(BossChallenge::Possible);  // doesn't begin anew
    pilot.play(0.25);
    EXPECT_GT(wave.object().scale.x, size);
    pilot.play(0.4);
    EXPECT_GT(wave.alpha(), 0.5);  // the second wave
    picture("menu_ten_arrows");
    menu().SetBossChallengeData(BossChallenge::Still);
    menu().ChangeArrowActive(0);
    // Long enough for the wave under way to run out; no other may follow it.
    pilot.play(1.1);
    EXPECT_EQ(wave.alpha(), 0);
    EXPECT_FALSE(shows("bossProgressArrow0"));

    using enum BattleStackData;
    // One letter for each button in the order of the list below, with a dash where it can't be
    // pressed. "qhbf-" in normal lives means all but the skip button, and "--b--" leaves the
    // tutorial only the boss.
    for (auto [type, allowed] : {std::pair(Tutorial, "--b--"),
                                 {Raid, "qh--s"},
                                 {None, "qh--s"},
                                 {Normal, "qhbf-"},
                                 {Boss, "qh--s"},
                                 {PvP, "qh--s"}}) {
        menu().ChangeButtonInteractive(type);
        for (int i = 0; const char* button : {"questButton", "backButton", "bossBattleButton",
                                              "fastQuestButton", "skipButton"})
            EXPECT_EQ(isOn(button), allowed[i++] != '-') << button << " in " << int(type);
    }
}

TEST_F(Menu, StandsAboveAMarginThatFramesCover) {
    watchAs("before_boss");
    Ui& ui = Ui::get();
    // The margin is only a number until resized is raised; then the menu is laid out above it.
    ui.platform.safeMargins.bottom = 100;
    ui.platform.resized.raise();
    pilot.play(0.5);
    // Goes along the middle of the margin, at a height of 50 out of 100. Something else may catch
    // the touch there, and the cast then gives null, as it does for nothing at all.
    for (float x = 20; x < ui.stage.screen.x; x += 40)
        EXPECT_FALSE(dynamic_cast<CustomButton*>(ui.touches.targetAt({x, 50}))) << x;
}

TEST_F(Menu, ForetellsAnewWhenTheLivesMoveOn) {
    constexpr int32_t kFirstStage = 60101;
    watchAs("customer");
    // The forecast shares its place with the log, so a tap on the field has to bring that first.
    pilot.tapAt({960, 700});
    pilot.play(0.7);
    pilot.tap("predictedDisplayButton");
    const std::string before = textOf("predictedGetGold");
    battle.SetRequestID(Stage_Id, kFirstStage);
    // No button is pressed any more: the open forecast must change by itself once the lives have
    // moved to the first stage.
    waitFor("another forecast", [&] { return textOf("predictedGetGold") != before; }, kLongestLive);
}

TEST_F(Menu, ForetellsByTheLatestEstimate) {
    watchAs("before_boss");
    battle.Stop();
    pilot.tapAt({960, 700});
    pilot.play(0.7);
    pilot.tap("predictedDisplayButton");
    // Back to the log, so that the estimate arrives while the forecast is out of sight and has to
    // show on its return.
    pilot.tap("logButton");
    PoolFixture::reply(
        pool, R"({"battle": {"estimate": {"levelup_second": 14399, "exp_get_average": 1234567}}})");
    pilot.tap("predictedDisplayButton");
    // 14399 seconds are 3 hours, 59 minutes and 59 seconds; the seconds are dropped, not rounded
    // up to 4 hours.
    EXPECT_THAT(textOf("predictedlevelup"), HasSubstr("3時間59分"));
    EXPECT_THAT(textOf("predictedGetExp"), HasSubstr("1,234,567"));

    // Against a raid the experience stays and the gold fades out. In a match the whole forecast
    // gives way to the log, and its button can't be pressed.
    menu().ChangeButtonInteractive(BattleStackData::Raid);
    EXPECT_EQ(part<Label>("predictedGetExp").alpha(), 1);
    EXPECT_EQ(part<Label>("predictedGetGold").alpha(), 0);
    menu().ChangeButtonInteractive(BattleStackData::PvP);
    EXPECT_FALSE(shows("predictedGetExp"));
    EXPECT_EQ(part<CanvasGroup>("logScreenCanvas").alpha, 1);
    EXPECT_FALSE(isOn("predictedDisplayButton"));

    // The centre wears four buildings and her landmark.
    Ref<Object> row = result(instantiateBattleTemplate("BattleEquipeView", &menu().object()));
    row->get<BattleEquipeView>()->SetEquipeHenseiDataForBattle();
    // A slot counts only when its image has a sprite, so the pictures get time to come in.
    pilot.play(1);
    EXPECT_EQ(std::ranges::count_if(row->findAll<PictureSlot>(true),
                                    [](PictureSlot* slot) { return bool(slot->image().sprite); }),
              5);
    picture("menu_buildings");
}

TEST_F(Menu, BooksABossWithATicketAndSkipsHer) {
    watchAs("no_rights");
    pilot.tap("bossBattleButton");
    pilot.tap("itemExcuteButton");
    // A no books nothing and leaves the choice of payment open, so the same button can be tapped
    // again.
    answer("Type4_No");
    EXPECT_FALSE(battle.IsReserveBoss());
    pilot.tap("itemExcuteButton");
    yes();
    waitFor(ScreenName::Quest);
    EXPECT_EQ(menu().bossChallenge(), BossChallenge::Reserved);
    EXPECT_TRUE(shows("bossBooked"));
    // One boss is booked already, so the tap opens no second choice. The ticket is still hers: it
    // is taken when the live with the boss begins.
    pilot.tap("bossBattleButton");
    pilot.play(0.5);
    EXPECT_TRUE(isInFront(ScreenName::Quest));
    EXPECT_EQ(pool.getHaveBossChallengeTicketsNum(), tickets);

    int64_t prisms = pool.getRealMoneyCoin();
    start(bag, battle.BattleskipEvent());
    // Both are needed, as the type of live can change before the fight itself has begun.
    waitFor(
        "the boss", [&] { return battle.isAgainstBoss() && battle.IsBattleStart(); }, kLongestLive);
    EXPECT_EQ(pool.getHaveBossChallengeTicketsNum(), tickets - 1);
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms);
    EXPECT_FALSE(shows("bossBooked"));
    // A further boss can be booked during this one's live, and the mark comes back for her.
    BossQuestDialog::ReserveBossBattle(0, {});
    EXPECT_TRUE(shows("bossBooked"));
    // The button goes dead at once, so that a skip can't be asked for twice, and her live has to
    // end within 5 seconds instead of running its length.
    pilot.tap("skipButton");
    EXPECT_FALSE(isOn("skipButton"));
    waitFor("her end", [&] { return !battle.IsBattleStart(); }, 5);
}

TEST_F(Menu, SellsBulletLivesOnceForEachYes) {
    watchAs("no_rights");
    battle.Stop();
    int64_t prisms = pool.getRealMoneyCoin();
    long passes = timesAsked("battle/pass");
    // Two clicks with no time between them may open one question and lead to one pass. The first
    // of the day is free, so the prisms stay as they were.
    for (int finger = 0; finger < 2; ++finger) part<Button>("fastQuestButton").click();
    EXPECT_THAT(yes(), HasSubstr("あと1回"));
    passRankUp();
    EXPECT_EQ(timesAsked("battle/pass"), passes + 1);
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms);

    int32_t price = pool.GetUsePayingStone();
    pilot.tap("fastQuestButton");
    // This purchase is refused after her yes. It may cost nothing, so after the next try exactly
    // one price is missing.
    server->next("ok", "battle/pass");
    pilot.tap("prismExcuteButton");
    yes();
    acceptError();
    // Both ways to pay are clicked at once and the first one counts: the prisms go, and both
    // tickets are still there.
    for (const char* button : {"prismExcuteButton", "itemExcuteButton"})
        pilot.find(button)->get<Button>()->click();
    yes();
    passRankUp();
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms - price);
    EXPECT_EQ(pool.getItemHaveNum(FastQuestDialog::kTicketItemId), 2);

    // The ticket pays this time, so the prisms stay and one of the two tickets goes.
    pilot.tap("fastQuestButton");
    pilot.tap("itemExcuteButton");
    yes();
    passRankUp();
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms - price);
    EXPECT_EQ(pool.getItemHaveNum(FastQuestDialog::kTicketItemId), 1);
}

TEST_F(Menu, AsksNoPriceForWhatIsFreeSinceMidnight) {
    watchAs("no_rights");
    battle.Stop();
    // Uses up the day's free one, so that the button below opens the choice of payment.
    result(NetworkManager::callBattleTransfar("battle/pass", {"2", "0"}));
    const int64_t prisms = pool.getRealMoneyCoin();
    for (int day = 0; const char* button : {"prismExcuteButton", "itemExcuteButton"}) {
        pilot.tap("fastQuestButton");
        waitFor(kCost);
        // Midnight passes while the prices are open: 24 hours in the first round and 48 in the
        // second. Each round ends by taking the new day's free one, so the next begins with a
        // price again.
        server->shiftClock(++day * std::chrono::hours(24));
        result(call(NetworkManager::callGetStageList));  // as a live's start brings it
        // The price that she accepts is out of date. She is told so, pays nothing and returns to
        // the quest, where the same button now offers it for free.
        pilot.tap(button);
        EXPECT_THAT(answer("Type1_OK"), testing::StartsWith("内容が変わった"));
        waitFor(ScreenName::Quest);
        pilot.tap("fastQuestButton");
        EXPECT_THAT(yes(), HasSubstr("あと1回"));
        passRankUp();
    }
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms);
}

TEST_F(Menu, ARankUpWaitsForTheResultOfItsBulletLive) {
    // A bare window takes the result's place and stays until the test removes it, which gives time
    // to look at what waits behind.
    addScreen<ScreenBase>(ScreenName::LeftedResult, "<Screen use='Window'/>");
    watchAs("before_rank");
    // Let go only after the login, so that the one rank up of this test comes from the bullet
    // live.
    noRankUps.reset();
    pilot.tap("fastQuestButton");
    yes();
    waitFor(ScreenName::LeftedResult);
    EXPECT_TRUE(screens.CheckDisable(ScreenName::LevelUp));
    screens.RemoveScreen(ScreenName::LeftedResult);
    waitFor(ScreenName::LevelUp);
}

TEST_F(Menu, LeadsToTheShopWhenSheCannotPay) {
    addScreen<ScreenBase>(ScreenName::Charge, "<Screen use='Window'/>");
    watchAs("penniless");
    battle.Stop();
    pilot.tap("bossBattleButton");
    waitFor(kCost);
    // With no ticket that button is dead, but the one for prisms still answers, as it is her way
    // to the shop.
    EXPECT_FALSE(pilot.find("itemExcuteButton")->get<Button>()->isInteractable());
    pilot.tap("prismExcuteButton");
    answer("Type6_Cancel");
    EXPECT_TRUE(isInFront(kCost));
    pilot.tap("prismExcuteButton");
    answer("Type6_Charge");
    waitFor(ScreenName::Charge);
    screens.RemoveScreenAll();

    // Opened with no information, the dialog must show empty and sell nothing, but still be closed
    // by its button.
    screens.AddDialog(kCost);  // without a record
    waitFor(kCost);
    EXPECT_EQ(textOf("leftCount"), "");
    EXPECT_FALSE(pilot.find("prismExcuteButton")->get<Button>()->isInteractable());
    pilot.tap("okButton");

    // The skip button can be pressed only in some kinds of live, so the menu is first told that
    // this is a boss.
    menu().ChangeButtonInteractive(BattleStackData::Boss);
    pilot.tap("skipButton");
    EXPECT_THAT(yes(), HasSubstr("VIPレベル3"));
    waitFor(ScreenName::Charge);
}

TEST_F(Menu, HoldsTheLockWhileASweepOrAMatchIsAskedFor) {
    watchAs("no_rights");
    PoolFixture::reply(pool, text(R"({"pvp_tops": {"pvp_datas": {"live_left_num_for_money": 1,
                                      "next_live_money": )",
                                  pool.getRealMoneyCoin(), "}}}"));  // just enough
    ScreenInformation match;
    match.Type = BattleType::PvP;
    // Neither a no nor a refusal may touch the payment of the match that is booked already. Paying
    // by ticket would make it 2, so a 1 at the end shows that nothing was written too early.
    battle.BuyType = 1;  // of a match that is booked
    openCost(match);
    pilot.tap("prismExcuteButton");
    answer("Type4_No");
    pilot.tap("itemExcuteButton");
    answer("Type4_No");
    EXPECT_EQ(battle.BuyType, 1);

    server->next("ok", "pvp/pvp_preparation");
    pilot.tap("itemExcuteButton");
    yes();
    // The lock is held from her yes on, while the answer is awaited, so that no other button can
    // start something in between.
    EXPECT_TRUE(InputLock::isHeld());
    acceptError();
    EXPECT_EQ(battle.BuyType, 1);
    pilot.tap("closeButton");

    // The first round is refused and the second goes through. Both choose the ticket, yet one is
    // missing at the end, so the refusal took none.
    for (bool isRefused : {true, false}) {
        if (isRefused) server->next("ok", "battle/start");
        menu().BossBattleButtonEvent(60101, true);
        waitFor(kCost);
        pilot.tap("itemExcuteButton");
        yes();
        EXPECT_TRUE(screens.CheckDisable(kCost));
        // The round that succeeds has no error to accept; its reply is awaited below the loop.
        if (!isRefused) break;
        EXPECT_TRUE(InputLock::isHeld());
        pilot.tap("DialogNetworkError/button_Type1_OK");
        waitFor(ScreenName::Quest);
    }
    waitFor("the reply", [&] { return !InputLock::isHeld(); });
    EXPECT_EQ(pool.getHaveBossChallengeTicketsNum(), tickets - 1);
    // The sweep is fought at once, so no boss may be left waiting for a later live.
    EXPECT_FALSE(battle.IsReserveBoss());
    pilot.play(2);
}

TEST_F(Menu, BooksAMatchAndGoesToWatchIt) {
    watchAs("no_rights");
    server->rewrite("pvp/pvp_preparation", [](const auto&, std::string result) { return result; });
    // Away from the quest, so that arriving there shows that the booking leads to it.
    screens.ChangeScreen(ScreenName::CityHome);
    waitFor(ScreenName::CityHome);
    ScreenInformation match;
    match.Type = BattleType::PvP;
    openCost(match);
    pilot.tap("itemExcuteButton");
    yes();
    waitFor(ScreenName::Quest);
    EXPECT_EQ(battle.BuyType, 2);
    // The dialog must have finished its work by the time the quest shows, although the match
    // itself comes only with a later live.
    EXPECT_FALSE(QuestDialog::isUnderWay());
    waitFor(
        "the match", [&] { return battle.GetCurrentType() == BattleStackData::PvP; }, kLongestLive);
}

TEST_F(Menu, LeavesItsBossButtonToTheTutorial) {
    struct Director : TutorialCityManager {
        bool isTutorial() const override { return true; }
        bool isTutorialProgressNormalBattle() const override { return isWaiting; }
        // Both calls write to one list, the second kind with a minus, so that one comparison
        // checks the labels and their order.
        void UpdateSequenceIDDirectByLabel(int32_t label) override { steps.push_back(label); }
        void AdventureStartBySequenceLabel(int32_t label) override { steps.push_back(-label); }
        bool isWaiting = false;
        std::vector<int32_t> steps;
    };
    watchAs("no_rights");
    battle.Stop();
    Object& managers = TutorialCityManager::Instance().object();
    TutorialCityManager::Instance().destroy();
    auto& director = managers.add<Director>();
    Connected<TutorialGuide>::connect(bag, director);
    Connected<TutorialProgress>::connect(bag, director);
    // Until the tutorial waits for a live, the tap does nothing at all: no step and no choice of
    // payment, though she has no rights left.
    pilot.tap("bossBattleButton");
    director.isWaiting = true;
    pilot.tap("bossBattleButton");
    pilot.play(0.5);
    // Only the second tap has counted: the sequence is set to 5 first, and then the story starts
    // from there.
    EXPECT_THAT(director.steps, testing::ElementsAre(5, -5));
    EXPECT_TRUE(isInFront(ScreenName::Quest));
}

}  // namespace
