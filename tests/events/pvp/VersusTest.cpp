/*
 * Tests versus lives from their requests up to the screen. One fixture sends the reservation,
 * start and end itself and compares the shared pool's lives, points, tickets and prisms; the other
 * lets the battle loop fight and works through the buttons. There a live is booked on the versus
 * screen, starts when the battle loop reaches its turn and ends in a reward dialog. Lost answers,
 * outdated prices and second bookings disturb that path, and the checks watch what each live
 * costs.
 */
#include <gmock/gmock.h>

#include <boost/json.hpp>

#include "battle/LiveWorld.h"
#include "events/pvp/ScreenPvpTop.h"
#include "meta/DialogWorld.h"
#include "meta/rewards/VersusResultCloseEvent.h"
#include "records/replies/PvpRecords.h"
#include "records/replies/RewardRecords.h"

using namespace game;

namespace {

constexpr const char *kTop = "pvp/pvp_top", *kStart = "battle/pvp_start", *kEnd = "pvp/pvp_end";

// Of the lives that are left, and of their price.
void onlyHerRecordTells(world::GameServer& server) {
    // Without pvp_tops in these two replies, the pool keeps its old count of free lives until the
    // record itself is fetched.
    for (const char* method : {kStart, kEnd}) {
        server.rewrite(method, [](const auto&, std::string result) {
            auto reply = boost::json::parse(result);
            reply.as_object().erase("pvp_tops");
            return serialize(reply);
        });
    }
}

// Without the battle loop: the test makes the calls of a live itself.
struct Versus : DialogWorld {
    void visit() {
        screens.ChangeScreen(ScreenName::PvpTop);
        waitFor("her record", [&] { return shows("text_Rate") && !textOf("text_Rate").empty(); });
        pilot.play(0.6);
    }
    // False: it was refused, and she was told so.
    bool send(Routine<Reply> routine) {
        auto run = start(bag, std::move(routine));
        waitFor("an answer", [&] { return run->isDone() || shows("DialogNetworkError"); });
        // A routine that ends without the dialog counts as accepted. After a refusal the error is
        // accepted first and the routine's end awaited, so that it does not run on into the next
        // call.
        if (run->isDone()) return true;
        acceptError();
        waitFor("its end", [&] { return run->isDone(); });
        return false;
    }
    bool begin(int payment) {
        // A refused reservation stops here, as beginAgain() reads the opponent's id from the pool
        // afterwards. The tests use payment 0 for a free live, 1 for prisms and 2 for a ticket.
        return send(NetworkManager::callPvpReserveBattle()) && beginAgain(payment);
    }
    bool beginAgain(int payment) {
        // Sends the start for the opponent already in the pool, which lets a test repeat a start
        // without a new reservation.
        return send(NetworkManager::callBattleTransfar(
            kStart, {pool.getPvpOpponentUserId(), text(payment)}));
    }
    bool end() {
        return send(NetworkManager::callBattleTransfar(kEnd, {pool.getPlayerID(), "nobody", "1"}));
    }
    int lives() {
        send(NetworkManager::callPvpInfoList());
        return pool.getPVPSelfStatus_WinCount() + pool.getPVPSelfStatus_LoseCount();
    }
    int countedForMission() {
        constexpr int kOneLiveADay = 1005;
        const Reply reply = result(call(NetworkManager::callGetMissionList));
        for (const auto& mission : *reply->mission_progress) {
            if (mission->data_id == kOneLiveADay) return mission->cur;
        }
        // Tells a mission missing from the list apart from one that stands at 0.
        return -1;
    }
    auto& list() { return widget<PvpRankingContentListScript>("rankinglist"); }
};

TEST_F(Versus, ShowsHerRecordAndPutsHerSecondAmongThoseAroundHer) {
    become("contender");
    visit();
    EXPECT_EQ(textOf("text_Record"), "24勝 12敗");
    // 24 of 36 lives is 66.66 percent: the value is cut, not rounded to 66.7.
    EXPECT_EQ(textOf("text_WinLose"), "勝率 66.6%");
    EXPECT_EQ(textOf("text_TotalPower"), "1,250pt");
    EXPECT_GT(pool.getPVPShopResetTime(), 0u);
    EXPECT_TRUE(shows("img_LiveStartMarker"));
    const std::string resetTime = textOf("txt_ChangeShopResetTime");
    PoolFixture::reply(pool, R"({"pc": {"flags": {"_t": {"pvpxchg": 1800000000}}}})");
    pilot.play(0.1);
    EXPECT_NE(textOf("txt_ChangeShopResetTime"), resetTime);
    EXPECT_EQ(list().cellData.front().mRank, 1);

    pilot.tap("btn_Tab_Self20");
    pilot.play(0.6);
    const auto& rows = list().cellData;
    const auto& own = rows.at(list().Controller().getSelectindex(1));
    EXPECT_EQ(own.mUid, pool.getPlayerID());
    EXPECT_EQ(textOf("text_Ranking"), text(own.mRank, "位"));
    EXPECT_TRUE(std::ranges::is_sorted(rows, std::greater(), &PvpRankingContentCellData::mRate));

    // Held by reference and read after the tap: her own row must send no request for a card, while
    // a row in the other tab opens the dialog.
    const auto& cards = sentTo("city/friendship_info");
    pilot.tap("mOwnRow");
    pilot.play(0.3);
    EXPECT_TRUE(cards.empty());
    pilot.tap("btn_Tab_Top20");
    pilot.play(0.3);
    pilot.tap("mButtonRow");
    waitFor("DialogToInteract");
}

TEST_F(Versus, AnUnrankedPlayerHasNoPlaceAndNobodyAroundHer) {
    become("unranked");
    visit();
    EXPECT_EQ(textOf("text_Ranking"), "- 位");
    EXPECT_EQ(textOf("text_WinLose"), "勝率 0%");
    EXPECT_FALSE(canTap("btn_Tab_Self20"));
    pilot.tap("btn_RewardConfirm");
    waitFor("mListView", [&] { return shows("mListView"); });
    pilot.play(0.5);
    const auto& rules = widget<PvpRewardContentListScript>("mListView").cellData;
    // The view has one row more than the pool has rewards. The third row is compared as three
    // joined texts: the places 4 to 10, 80pt for a win and 25pt for a defeat.
    ASSERT_EQ(rules.size(), pool.getPvpRewardList().size() + 1);
    EXPECT_EQ(rules[2].mCondition + rules[2].mWinReward + rules[2].mLoseReward,
              "4位～10位80pt25pt");
}

TEST_F(Versus, RankingsThatAreFetchedAnewStayWhereSheReads) {
    become("contender");
    visit();
    for (const char* tab : {"btn_Tab_Top20", "btn_Tab_Self20"}) {
        pilot.tap(tab);
        pilot.play(0.6);
        // Moves the list to a known place, so that a reload that jumps elsewhere would be noticed.
        list().Controller().ResetCurrentScrollPosition(6);
        const long before = timesAsked(kTop);
        screens.FetchAnew();
        pilot.play(0.5);
        EXPECT_EQ(timesAsked(kTop), before + 1);
        EXPECT_EQ(list().Controller().currentScrollPosition(), 6) << tab;
    }
}

TEST_F(Versus, TheLastOfAllOpensOnAFullPage) {
    become("contender");
    visit();
    std::string rows;
    // Makes ten rows, u90 to u99, each with a trailing comma, so that her own uid can close the
    // JSON array as the last one.
    for (int rank = 90; rank < 100; ++rank) rows += text(R"({"uid": "u)", rank, R"("}, )");
    PoolFixture::reply(pool, text(R"({"pvp_tops": {"anteroposterior_user": [)", rows,
                                  R"({"uid": ")", pool.getPlayerID(), R"("}]}})"));
    pilot.tap("btn_Tab_Self20");
    const auto& controller = list().Controller();
    EXPECT_EQ(controller.currentScrollPosition(), controller.dataCount() - 1);
}

TEST_F(Versus, AReusedRowKeepsNothingOfTheMayorBefore) {
    become("contender");
    visit();
    // One row replaces the longer list, and its icon must leave the path empty instead of keeping
    // the earlier row's picture. The other list is empty for the notice checked at the end.
    PoolFixture::reply(pool, R"({"pvp_tops": {"anteroposterior_user": [],
        "superiors_user": [{"uid": "u1", "rank": 4, "icon": 19999, "elovalue": 1234}]}})");
    pilot.tap("btn_Tab_Top20");
    pilot.play(0.5);
    EXPECT_EQ(textOf("mTextRate"), "レート 1,234");
    EXPECT_EQ(textOf("mTextRank"), "4位");
    for (const QmrListViewCellBase* cell : list().Cells()) {
        if (!cell->object().isActive()) continue;
        EXPECT_EQ(cell->object().findByName("mVessamorIcon")->get<VessamorImageBase>()->path(), "");
    }
    EXPECT_FALSE(shows("nothingViewObject"));
    pilot.tap("btn_Tab_Self20");
    waitFor("nothingViewObject", [&] { return shows("nothingViewObject"); });
}

TEST_F(Versus, ALiveIsPaidAndCountedOnceHoweverItsCallsGo) {
    become("contender");
    const int before = lives();
    const int64_t prisms = pool.getRealMoneyCoin();
    // Nothing has begun yet, so an end has to be refused and the mission stays at 0.
    EXPECT_FALSE(end());
    EXPECT_EQ(countedForMission(), 0);
    ASSERT_TRUE(begin(0));  // before she has ever said how she pays
    EXPECT_EQ(countedForMission(), 1);
    EXPECT_EQ(pool.getPvPFreePlayCount(), 0);
    EXPECT_FALSE(pool.isPvpMarker());
    // Starts the same live again, now with payment 1. It must be accepted, yet the prisms compared
    // below may not have changed.
    ASSERT_TRUE(beginAgain(1));
    ASSERT_TRUE(end());
    const int points = pool.getPVPShopPoint();
    EXPECT_GT(points, 1250);
    // A second end is accepted but adds no points, whereas a start after the end is refused.
    ASSERT_TRUE(end());
    EXPECT_FALSE(beginAgain(1));
    EXPECT_EQ(pool.getPVPShopPoint(), points);
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms);
    const data::pvp_result& result = *pool.getPoolResult().pvp_logs;
    EXPECT_EQ(result.is_win == 1, result.new_atk_pvp_elo > result.before_atk_pvp_elo);

    const int tickets = pool.getHavePvpTicket();
    for (int i = 0; i < tickets; ++i) ASSERT_TRUE(begin(2));  // their ends are lost
    EXPECT_FALSE(begin(2));
    ASSERT_TRUE(begin(1));
    // With 2 tickets, four lives have begun: one ended, two abandoned and one still open. The sum
    // expected is before + 3, so abandoned lives count and the open one does not yet.
    EXPECT_EQ(lives(), before + 1 + tickets);
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms - 10);
    EXPECT_FALSE(begin(1));  // no more can be bought today

    lockstep.skip(std::chrono::days(1));
    restart();
    lives();
    EXPECT_EQ(pool.getPvPFreePlayCount(), 5);
    EXPECT_TRUE(pool.isPvpMarker());
}

TEST_F(Versus, HerRecordIsFetchedBeforeTheNextLiveIfNothingElseTellsOfItsPrice) {
    onlyHerRecordTells(*server);
    become("contender");
    visit();
    ASSERT_TRUE(begin(1) && end());
    ASSERT_EQ(pool.getPvPFreePlayCount(), 1) << "which is no longer true";
    // Spoils the fetching of the record, so closing the result cannot correct the outdated count.
    // The first tap on start must therefore meet an error, not an offer at the old price; the next
    // finds the count at 0 and asks for a resource.
    server->next("ok", kTop, 2);
    // Stands in for closing the result dialog, as no battle loop runs in this fixture.
    publish(VersusResultCloseEvent());
    pilot.play(2);
    pilot.tap("btn_LiveStart");
    acceptError();
    pilot.play(1);
    waitFor(ScreenName::PvpTop);
    pilot.tap("btn_LiveStart");
    waitFor(ScreenName::DialogSelectCostResource);
    EXPECT_EQ(pool.getPvPFreePlayCount(), 0);
}

struct VersusLives : LiveWorld {
    VersusLives() {
        server->play("contender");
        logIn();
        enterTown();
    }
    void retry() {
        // The error about a live's end comes only after the fight, so the wait allows for a whole
        // live.
        waitFor(
            "the error", [&] { return isInFront(ScreenName::DialogNetworkError); }, kLongestLive);
        pilot.tap("DialogNetworkError/button_Type4_Retry");
        pilot.play(0.5);
    }
    void arrive() {
        waitFor("her record", [&] { return isInFront(ScreenName::PvpTop) && shows("mTextRate"); });
    }
    // Leaves the last question open, so that the test decides when to say yes. A null payment
    // skips the choice of a resource, which a free live does not ask for.
    void choose(const char* payment = nullptr) {  // up to the last question
        screens.ChangeScreen(ScreenName::PvpTop);
        arrive();
        pilot.tap("btn_LiveStart");
        if (payment) pilot.tap(payment);
    }
};

TEST_F(VersusLives, TheLastFreeOneOneForATicketAndOneForPrisms) {
    const int64_t prisms = pool.getRealMoneyCoin();
    const int tickets = pool.getHavePvpTicket();
    pilot.tap("Btn_PvpOn");
    arrive();
    for (std::string payment : {"", "itemExcuteButton", "prismExcuteButton"}) {
        // The ticket's answers are all lost once, and she is back before its live has ended.
        const bool isTroubled = payment == "itemExcuteButton";
        if (isTroubled) {
            // Each of the three calls loses one answer. Two retries come before she returns to the
            // versus screen, and the third follows there once the fight is over.
            for (const char* method : {"pvp/pvp_preparation", kStart, kEnd})
                server->next("lost", method);
        }
        pilot.tap("btn_LiveStart");
        if (!payment.empty()) pilot.tap(payment);
        pilot.tap("DialogMultipurpose/button_Type4_Yes");
        if (isTroubled) {
            retry();
            retry();
            waitFor(ScreenName::Quest);
            screens.ChangeScreen(ScreenName::PvpTop);
            arrive();
            retry();
        }
        waitFor("the result", [&] { return isInFront(ScreenName::PvpRewardGet); }, kLongestLive);
        // Copied before the dialog closes, because a later reply may change the pool's result
        // while the new rank is awaited.
        const data::pvp_result result = *pool.getPoolResult().pvp_logs;
        pilot.tap("DialogVSLiveRewardGet/button_Close");
        arrive();
        waitFor("her new rank",
                [&] { return textOf("text_Ranking") == text(result.new_atk_pvp_rank, "位"); });
        EXPECT_EQ(textOf("text_TotalPower"), withCommas(result.atk_pvps.pvp_point) + "pt");
    }
    // Three lives and one repeated start make 4. The repetition may not add a life, a ticket or
    // prisms to the totals below.
    EXPECT_EQ(timesAsked(kStart), 4);
    EXPECT_EQ(pool.getPVPSelfStatus_WinCount() + pool.getPVPSelfStatus_LoseCount(), 36 + 3);
    EXPECT_EQ(pool.getHavePvpTicket(), tickets - 1);
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms - 10);
}

TEST_F(VersusLives, OneIsBookedAndFoughtOnlyAsOfferedAndWhenAnOpponentHasBeenFound) {
    auto offer = [&](int free) {
        PoolFixture::reply(
            pool, text(R"({"pvp_tops": {"pvp_datas": {"live_left_num_for_free": )", free, "}}}"));
    };
    pilot.tap("Btn_PvpOn");
    arrive();
    pilot.tap("btn_LiveStart");
    // The free live goes while the question is still open. Her yes was meant for a free one, so
    // she gets a message and no reservation is sent.
    offer(0);
    pilot.tap("DialogMultipurpose/button_Type4_Yes");
    waitFor(ScreenName::TextMessageCommon);
    arrive();
    EXPECT_EQ(timesAsked("pvp/pvp_preparation"), 0);

    offer(1);
    pilot.tap("btn_LiveStart");
    pilot.tap("DialogMultipurpose/button_Type4_Yes");
    waitFor(ScreenName::Quest);
    // This time the free live goes after the booking. When its turn comes, no start may be sent
    // and the battle stays a normal one.
    offer(0);
    waitFor("the message", [&] { return isInFront(ScreenName::TextMessageCommon); }, kLongestLive);
    EXPECT_EQ(battle.GetCurrentType(), BattleStackData::Normal);
    EXPECT_EQ(timesAsked(kStart), 0);
    waitFor(ScreenName::Quest);
    screens.ChangeScreen(ScreenName::PvpTop);
    arrive();

    auto& top = *screens.GetScreen<ScreenPvpTop>(ScreenName::PvpTop);
    server->next("ok", "pvp/pvp_preparation");
    top.PVPBUYLIVECOUNTDialogEventReceive(1);
    pilot.tap("DialogNetworkError/button_Type1_OK");
    arrive();
    top.PVPBUYLIVECOUNTDialogEventReceive(0);
    top.PVPBUYLIVECOUNTDialogEventReceive(1);
    waitFor(ScreenName::Quest);
    // One reservation came from the booking, one was spoilt, and the last two events together
    // added just one.
    EXPECT_EQ(timesAsked("pvp/pvp_preparation"), 3);
}

TEST_F(VersusLives, OneThatSheHasAgreedToAsFreeCostsNothingThoughAnotherHasBegunMeanwhile) {
    onlyHerRecordTells(*server);
    const int64_t prisms = pool.getRealMoneyCoin();
    pilot.tap("Btn_PvpOn");
    arrive();
    pilot.tap("btn_LiveStart");
    pilot.tap("DialogMultipurpose/button_Type4_Yes");
    waitFor(ScreenName::Quest);
    screens.ChangeScreen(ScreenName::PvpTop);
    arrive();
    pilot.tap("btn_LiveStart");
    waitFor(
        "the first to begin",
        [&] { return battle.GetCurrentType() == BattleStackData::PvP && battle.IsBattleStart(); },
        kLongestLive);
    // The second live was offered as free from a record that is now outdated, since the first has
    // begun meanwhile. Her yes must not turn into a payment, so the next battle is a normal one
    // and the prisms stay untouched.
    pilot.tap("DialogMultipurpose/button_Type4_Yes");
    waitFor("the result", [&] { return isInFront(ScreenName::PvpRewardGet); }, kLongestLive);
    // Finish is awaited first, or the battle state of the live just fought could satisfy the next
    // wait.
    waitForState(State::Finish);
    waitForState(State::Battle);
    EXPECT_EQ(battle.GetCurrentType(), BattleStackData::Normal);
    EXPECT_EQ(pool.getRealMoneyCoin(), prisms);
}

// Her record is being fetched as she says yes to the next one.
TEST_F(VersusLives, OneThatIsBeginningKeepsItsOpponentWhileAnotherIsBooked) {
    onlyHerRecordTells(*server);
    const int tickets = pool.getHavePvpTicket();
    choose();
    pilot.tap("DialogMultipurpose/button_Type4_Yes");
    waitFor("the first to begin", [&] { return timesAsked(kStart) == 1; }, kLongestLive);
    choose("itemExcuteButton");
    pilot.tap("DialogMultipurpose/button_Type4_Yes");
    waitFor("the result", [&] { return isInFront(ScreenName::PvpRewardGet); }, kLongestLive);
    pilot.tap("DialogVSLiveRewardGet/button_Close");
    choose("itemExcuteButton");
    // Answers are slow from here on, so her record is still on its way while the second live
    // prepares and she agrees to a third.
    server->slowDown(std::chrono::seconds(1));
    waitForState(State::Prepare);
    pilot.tap("DialogMultipurpose/button_Type4_Yes");
    waitFor(ScreenName::Quest);
    EXPECT_EQ(battle.GetCurrentType(), BattleStackData::PvP);
    // Two of the three lives were agreed to for a ticket, but only the second has begun, so a
    // single ticket is gone.
    EXPECT_EQ(pool.getHavePvpTicket(), tickets - 1);
}

TEST_F(VersusLives, OneThatIsBookedOutlivesALostRecord) {
    onlyHerRecordTells(*server);
    for (int lives = 1; lives <= 2; ++lives) {
        choose(lives == 2 ? "itemExcuteButton" : nullptr);
        pilot.tap("DialogMultipurpose/button_Type4_Yes");
        waitFor(ScreenName::Quest);
        if (lives == 2) {
            // The record is lost after the second live has been booked. Once she has retried, its
            // start must still go out and bring the count to 2.
            server->next("dropped", kTop);
            retry();
        }
        waitFor("it to begin", [&] { return timesAsked(kStart) == lives; }, kLongestLive);
        waitFor("the result", [&] { return isInFront(ScreenName::PvpRewardGet); }, kLongestLive);
        pilot.tap("DialogVSLiveRewardGet/button_Close");
        arrive();
    }
}

// Her yes to the second is on its way as the first one's turn comes.
TEST_F(VersusLives, OneThatIsBookedInPlaceOfAnotherBegins) {
    pilot.tap("Btn_PvpOn");
    arrive();
    pilot.tap("btn_LiveStart");
    pilot.tap("DialogMultipurpose/button_Type4_Yes");
    waitFor(ScreenName::Quest);
    screens.ChangeScreen(ScreenName::PvpTop);
    arrive();
    pilot.tap("btn_LiveStart");
    waitForState(State::Finish);
    pilot.play(5);
    // Makes the answer to her second yes arrive late, while the first live's turn is already
    // coming. The battle that begins then must still be a versus live: the new booking may not
    // cancel the old one and leave a normal battle in its place.
    server->slowDown(std::chrono::seconds(8));
    pilot.tap("DialogMultipurpose/button_Type4_Yes");
    waitForState(State::Battle);
    EXPECT_EQ(battle.GetCurrentType(), BattleStackData::PvP);
}

TEST_F(VersusLives, WithoutHerRecordSheComesHome) {
    // Spoils the first fetch of her record; once the error is closed, the screen has to give way
    // to home.
    server->next("ok", kTop);
    pilot.tap("Btn_PvpOn");
    pilot.tap("DialogNetworkError/button_Type1_OK");
    waitFor("home", [&] { return hasArrived(); });
}

}  // namespace
