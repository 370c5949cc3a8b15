/*
 * Feeds the battle loop failing, incomplete and made-up server answers, and checks that lives go
 * on, rewards are paid once and messages come only to a player who is watching. The fixture
 * answers raid and VS calls itself with a copy of the last normal live, so a battle/start must
 * have been answered before either begins. Tests lay troubles or change answers first, then move
 * on live by live and compare the requests sent, the messages counted and the screen in front.
 */
#include "battle/loop/LoopWorld.h"
#include "shell/sound/MySoundManagerScript.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;
namespace json = boost::json;

namespace {

struct Exchange : LoopWorld {
    // Raids and VS lives are answered with the last normal live, and with one raid to join.
    Exchange() {
        answer("battle/start", [this](json::object& result) { live = result.at("battle"); });
        for (const char* method : {"raid/marshaling", "battle/raid_start", "battle/raid_end",
                                   "battle/pvp_start", "pvp/pvp_end"})
            server->suspend(method);
        // The copy goes in first, because the record marked as lost is looked up in that result.
        // Raids and VS lives are therefore defeats by their replay.
        for (const char* method : {"battle/raid_start", "battle/pvp_start"}) {
            answer(method, [this](json::object& result) {
                result["battle"] = live;
                recordIn(result, "start")["is_win"] = 0;
            });
        }
        answer("battle/raid_end", [](json::object& result) {
            result["battle"] = json::parse(R"({"end": {"reward": {"medal": 5}}})");
        });
        answer("pvp/pvp_end");
    }
    // Brings a made-up result in through a real call, so that the client takes it up like any
    // other answer, and then clears the list so that this call isn't counted. The handler keeps
    // only the pointer to the text, which must outlive it, as a literal does. The parameter hides
    // the method of the same name, hence this->.
    void learn(const char* result, const char* method = "news") {
        answer(method, [=](json::object& made) { made = json::parse(result).as_object(); });
        this->result(NetworkManager::callBattleTransfar(method, {}));
        sent.clear();
    }

    json::value live;
};

// --- calls that fail ---

TEST_F(Exchange, WhicheverCallFailsTheLoopGoesOnAndEveryLiveIsPaidOnce) {
    std::map<int64_t, int64_t> promised;  // gold, by the time of each live
    // Keyed by start time, so a live that is answered twice still counts once in the expected
    // gold.
    answer("battle/start", [&](json::object& result) {
        const json::object& start = recordIn(result, "start");
        promised[start.at("start_time").as_int64()] = start.at("reward").at("medal").as_int64();
    });
    const int64_t goldBefore = pool.getGameMoney();
    begin();
    server->next("ok", "battle/stage_list", 100);  // she hasn't asked for them, and isn't told
    // Who watches is told once, and again whenever she tries again.
    const std::tuple<const char*, const char*, const char*, int, int> troubles[] = {
        {ScreenName::Quest, "ok", "battle/start", 1, 1},
        {ScreenName::Quest, "ok", "battle/start", 3, 1},
        {ScreenName::Quest, "maintenance", "battle/start", 3, 3},
        {ScreenName::Quest, "lost", "battle/start", 10, 2},
        {ScreenName::Quest, "ok", "battle/end", 3, 1},
        {ScreenName::Quest, "lost", "battle/end", 2, 1},
        {ScreenName::CityHome, "title", "battle/start", 3, 0},
        {ScreenName::CityHome, "lost", "battle/end", 3, 0},
    };
    for (auto [screen, trouble, method, times, told] : troubles) {
        SCOPED_TRACE(text(screen, " ", method, " ", trouble, " ", times));
        // Goes by way of home, so that each row enters its screen afresh even if the row before
        // ended there.
        for (const char* id : {ScreenName::CityHome, screen}) {
            screens.ChangeScreen(id);
            waitFor(id);
        }
        messages = 0;
        server->next(trouble, method, times);
        for (int lives = 0; lives < 3; ++lives) nextLive();
        EXPECT_EQ(messages, told);
        // With promises of 10, 20 and 30, the last live is unpaid: the sum starts at goldBefore -
        // 30 and ends at goldBefore + 30. At least one live must have been answered, or there is
        // no last entry.
        int64_t gold = goldBefore - promised.rbegin()->second;  // that one is still going on
        for (auto [time, reward] : promised) gold += reward;
        EXPECT_EQ(pool.getGameMoney(), gold);
        EXPECT_TRUE(isInFront(screen));
    }
}

TEST_F(Exchange, WhatLiesBehindTheClosedCurtainTakesNoTaps) {
    begin();
    watch();
    pilot.play(1);
    auto isReached = [&](const char* button) { return pilot.freePlace(button).has_value(); };
    EXPECT_TRUE(isReached("questButton"));
    // Stays in force until callOffTroubles, so the curtain can't open by itself while the buttons
    // are probed.
    server->next("ok", "battle/start", world::GameServer::kForGood);
    hurry();
    waitFor("the failure", [&] { return isInFront(ScreenName::DialogNetworkError); });
    pilot.tap("button_Type1_OK");
    pilot.play(1);
    EXPECT_FALSE(isReached("questButton"));
    EXPECT_TRUE(isReached("ScreenFooter/buttonMenuIn"));
    server->callOffTroubles();
    awaitLive();
    pilot.play(2);
    EXPECT_TRUE(isReached("questButton"));
}

// She books it while the boss waits for her to have read a page, and nothing else can begin.
TEST_F(Exchange, ABossKeepsHisPriceBehindAVersusLive) {
    addScreen<ScreenBase>(ScreenName::PvpRewardGet, "<Screen/>");
    addScreen<ScreenBase>(ScreenName::DialogWebView, "<Screen/>");
    beginAtBoss();
    learn(R"({"opponent_user": "u9"})");
    auto priceOf = [](const char* what) {
        return AgreedPrice{what, ExcuteType::CRYSTAL, 10, [] { return int64_t{10}; }};
    };
    battle.SetRequestID(Stage_Id, kFirstStage);
    // Set after the stage, because choosing a stage takes a booked boss back.
    battle.SetRequestID(Is_Boss, 1);
    battle.SetBattleTypeStack(Boss, priceOf("boss"));
    screens.AddDialog(ScreenName::DialogWebView);
    pilot.play(1);
    // With the boss held by the page and each normal start failing, the VS live is the one thing
    // that can begin. Both prices have to be kept apart until the boss's turn comes.
    server->next("ok", "battle/start", world::GameServer::kForGood);
    hurry();
    const double end = Engine::get().unscaledTime() + 25;
    putUpWith("some tries", [&] { return Engine::get().unscaledTime() > end; });
    battle.SetBattleTypeStack(PvP, priceOf("vs"));
    awaitLive();
    EXPECT_EQ(battle.GetPrice().what, "vs");
    server->callOffTroubles();
    screens.RemoveScreen(ScreenName::DialogWebView);
    hurry();
    waitFor("its result", [&] { return isInFront(ScreenName::PvpRewardGet); }, 60);
    screens.RemoveScreen(ScreenName::PvpRewardGet);
    waitFor("the boss", [&] { return battle.GetCurrentType() == Boss; }, 60);
    EXPECT_EQ(battle.GetPrice().what, "boss");
}

TEST_F(Exchange, AStartThatBringsNoBattleGivesWayToANormalOneEveryHalfMinute) {
    std::vector<double> times;
    // Answer 1 lacks the battle, 2 and 3 lack its start, and 4 is whole. The second try follows
    // within a second, the later ones after 30 seconds each. Answers 5 to 7 repeat this while she
    // watches: no battle, no start, then a good one.
    answer("battle/start", [&](json::object& result) {
        times.push_back(Engine::get().unscaledTime());
        const size_t time = times.size();
        if (time == 1 || time == 5) result.erase("battle");
        if (time == 2 || time == 3 || time == 6) result["battle"].as_object().erase("start");
    });
    begin();
    ASSERT_EQ(times.size(), 4u);
    EXPECT_LT(times[1] - times[0], 1);
    EXPECT_NEAR(times[2] - times[1], 30, 1);
    EXPECT_NEAR(times[3] - times[2], 30, 1);
    watch();
    nextLive();
    ASSERT_EQ(times.size(), 7u);
    EXPECT_NEAR(times[6] - times[5], 30, 1) << "while she looks on";
    screens.ChangeScreen(ScreenName::CityHome);
    waitFor(ScreenName::CityHome);

    // The end call names the stage that was fought, whatever has been chosen.
    sent.clear();
    battle.SetRequestID(Stage_Id, kSecondStage);  // it is closed
    nextLive();
    battle.SetRequestID(Stage_Id, kSecondStage);
    nextLive();
    battle.SetBattleTypeStack(Raid);
    // The raid's start fails and a normal live takes its place, which is why the list below ends
    // with two starts and no end call between them.
    server->next("ok", "battle/raid_start");
    nextLive();
    EXPECT_EQ(battle.GetCurrentType(), Normal);
    EXPECT_EQ(messages, 3);
    EXPECT_THAT(sent, ElementsAre("battle/end 60101", "battle/start 60101 0 0", "battle/end 60101",
                                  "battle/start 60101 0 0", "battle/start 60101 0 0"));
}

TEST_F(Exchange, ARaidBeginsThoughNoEverydayLiveCan) {
    begin();
    learn(R"({"marshaling": {"raid": {"raid_id": "r7"}}})", "raid/marshaling");
    server->next("ok", "battle/start", 100);
    hurry();
    pilot.play(20);
    // While this is held no new battle begins, so five seconds after the raid was stacked the type
    // is still Normal. Letting go sets it free.
    auto hold = battle.holdNext();
    battle.SetBattleTypeStack(Raid);
    pilot.play(5);
    EXPECT_EQ(battle.GetCurrentType(), Normal);
    hold.reset();
    waitFor("the raid", [&] { return battle.IsBattleStart(); });
    EXPECT_EQ(battle.GetCurrentType(), Raid);
    EXPECT_EQ(messages, 0);
}

TEST_F(Exchange, AStageThatIsntThereGivesWayToOneOfTheList) {
    // Stage 7 isn't in the list. The other two answers lose their estimate, so that they can't
    // correct the client before it finds a stage itself.
    answer("battle/start",
           [](json::object& result) { recordIn(result, "estimate")["stage_id"] = 7; });
    for (const char* method : {"battle/end", "battle/stage_list"})
        answer(method,
               [](json::object& result) { result["battle"].as_object().erase("estimate"); });
    begin();
    for (int lives = 0; lives < 2; ++lives) nextLive();
    EXPECT_EQ(messages, 0);
    EXPECT_EQ(battle.GetRequest()[Stage_Id], kFirstStage);
}

// --- raids and VS lives ---

TEST_F(Exchange, RaidsAreFoughtDiscoveredAndKept) {
    beginAtBoss();
    watch();
    learn(R"({"marshaling": {"raid": {"raid_id": "r7"}},
              "info_all": {"info": [{"raid": {"raid_id": "r7"}}]}})",
          "raid/marshaling");
    battle.SetBattleTypeStack(Raid);
    nextLive();
    EXPECT_EQ(textOf("commonText"), "ゲリラライブ");
    EXPECT_EQ(music(), 10);
    nextLive();
    EXPECT_THAT(
        sent, ElementsAre("battle/raid_start r7", "battle/raid_end r7", "battle/start 60101 0 0"));
    EXPECT_EQ(music(), 2);
    EXPECT_THAT(complaints, IsEmpty());

    // One that is discovered is shown once.
    noRankUps = nullptr;
    // Rank-ups may come from here on, and one left open would lie in front of the discovery.
    start(bag, dismiss(ScreenName::LevelUp));
    addScreen<ScreenBase>(ScreenName::RaidDiscovery, "<Screen/>");
    answer("battle/end", [](json::object& result) {
        result["marshaling"] = json::parse(R"({"raid": {"raid_id": "r7"}})");
    });
    nextLive();
    EXPECT_TRUE(isInFront(ScreenName::RaidDiscovery));
    // The flag is lowered before the screen goes, so that the same raid isn't shown again.
    pool.resetNeedRaidDiscoveryView();
    screens.RemoveScreen(ScreenName::RaidDiscovery);

    server->next("ok", "battle/end");
    nextLive();
    EXPECT_TRUE(isInFront(ScreenName::Quest));

    // One that is reserved during a boss battle outlasts a defeat.
    answer("battle/start", [](json::object& result) { recordIn(result, "start")["is_win"] = 0; });
    reserveBoss();
    nextLive();
    battle.SetBattleTypeStack(Raid);
    nextLive();
    EXPECT_EQ(battle.GetCurrentType(), Raid);
}

TEST_F(Exchange, AVersusLiveSendsItsOpponentAndShowsItsResultUnlessThereIsNone) {
    addScreen<ScreenBase>(ScreenName::PvpRewardGet, "<Screen/>");
    begin();
    watch();
    learn(R"({"opponent_user": "u9"})");
    pool.getBattleData()->is_win = 1;  // the replay says otherwise
    battle.BuyType = 2;
    battle.SetRequestID(Stage_Id, kSecondStage);
    battle.SetBattleTypeStack(PvP);
    nextLive();
    EXPECT_EQ(textOf("commonText"), "VSライブ");
    EXPECT_EQ(music(), 16);
    EXPECT_EQ(battle.RequestedStageId(), kSecondStage);  // that one comes after it
    battle.SetRequestID(Stage_Id, kFirstStage);
    EXPECT_THAT(sent, ElementsAre("battle/pvp_start u9 2"));

    // While it goes on, the next opponent is chosen, and another battle lost.
    learn(R"({"opponent_user": "u10"})");
    // Changed while the first VS live is going on. Its end call must still report u9 and 1, as
    // they stood when it began, and not u10 and 0.
    pool.getBattleData()->is_win = 0;
    battle.SetBattleTypeStack(PvP);
    nextLive();
    EXPECT_THAT(
        sent, ElementsAre("pvp/pvp_end " + pool.getPlayerID() + " u9 1", "battle/pvp_start u10 2"));
    EXPECT_TRUE(isInFront(ScreenName::PvpRewardGet));
    screens.RemoveScreen(ScreenName::PvpRewardGet);

    // Without an answer to the end call there is no result to show, so Quest has to stay in front.
    server->next("ok", "pvp/pvp_end");
    nextLive();
    EXPECT_TRUE(isInFront(ScreenName::Quest));
    EXPECT_EQ(battle.GetCurrentType(), Normal);
}

}  // namespace
