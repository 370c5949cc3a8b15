/*
 * Plays the mission screen against the sample server, from a tap on a receive button through the
 * message of what was gained to the card of daily rewards, and compares the screen with the pool.
 * Failures are queued at the server by method name before the step that makes the call, and are
 * then accepted or retried in the error dialog. How often a method was asked for is checked along
 * with what is shown, because the daily reward is fetched by a call of its own after a receipt.
 * Several tests move the server's clock or alter the master data in place to reach states the
 * sample players don't have.
 */
#include <boost/json.hpp>

#include "battle_view/results/ScreenLevelUp.h"
#include "meta/missions/MissionActiveDegreeReward.h"
#include "meta/missions/ScreenMission.h"
#include "pool/PoolFixture.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "startup/HomeWorld.h"

using namespace game;
using testing::ElementsAre;
using testing::EndsWith;
using testing::HasSubstr;
using testing::IsEmpty;

namespace {

constexpr const char* kMessage = ScreenName::TextMessageCommon;
constexpr const char* kCard = ScreenName::DialogDailyMissionReward;

struct Missions : HomeWorld {
    // Hides the fixture's own become and adds the home call, run to its end before any screen is
    // opened.
    void become(const char* player) {
        HomeWorld::become(player);
        result(call(NetworkManager::callHomeInfo));
    }
    // Waits for both the content and the place in front, since the content can be shown while
    // another screen still covers it.
    void open() {
        screens.ChangeScreen(ScreenName::Mission);
        waitFor("the missions",
                [&] { return shows("mContent") && isInFront(ScreenName::Mission); });
    }
    // The last 0.3 seconds give a message or card that shouldn't come the time to appear, so that
    // callers can check for its absence right away.
    void acceptError() {
        pilot.tap("DialogNetworkError/button_Type1_OK");
        waitFor(ScreenName::Mission);
        pilot.play(0.3);
    }
    // Reads the text while the message is up. Nobody taps it away: callers go on to wait for the
    // screen that follows, and it leaves by itself.
    std::string awaitMessage() {
        waitFor("the message", [&] { return shows(kMessage); });
        return textOf("DialogTextMessageCommon/Text_Detail");
    }
    int receivable() const {
        return pilot.find("mListScript")
            ->get<MissionContentListScript>()
            ->GetReceivableRewardCount();
    }
    // Of the card's days: x stamped, . not.
    std::string stamps() const {
        std::string days;
        // The cells are looked for below the card itself. A card without days has no children and
        // gives an empty string.
        Object& card = *screens.GetScreenBase(kCard)->object().findByName("mRewardsListView");
        for (size_t i = 0; i < card.childCount(); ++i)
            days += card.child(i).findByName("image_getted")->isActive() ? 'x' : '.';
        return days;
    }
};

TEST_F(Missions, AWholeDayIsReceivedStampedKeptAndBegunAnew) {
    become("rewards");
    // Noted before the first receipt, so that the 2000 checked later is the sum of all that the
    // day brought.
    int64_t gold = pool.getGameMoney();
    open();
    EXPECT_EQ(timesAsked("mission/get_dailyreward"), 0);
    EXPECT_EQ(receivable(), 5);
    pilot.tap("mButtonAllReceive");
    EXPECT_THAT(awaitMessage(), HasSubstr("一括で報酬を受け取りました"));
    waitFor("the card", [&] { return shows(kCard); });
    EXPECT_FALSE(shows(kMessage));
    // Today's stamp falls after the card has opened. Four days are stamped at first and the fifth
    // follows within the 2.7 seconds played below.
    EXPECT_EQ(stamps(), "xxxx...");
    pilot.play(1);
    pilot.press('\033');  // not before the stamp has fallen
    pilot.play(1.7);
    EXPECT_EQ(stamps(), "xxxxx..");
    pilot.tap("mButtonClose");
    waitFor(ScreenName::Mission);
    EXPECT_FALSE(shows("mButtonAllReceive") || shows("mMarker_DailyMission"));
    EXPECT_EQ(pool.getGameMoney(), gold + 2000);

    pilot.tap("mButtonMainMission");
    EXPECT_FALSE(shows("mButtonDailyReward"));
    // Counted anew, because the main missions are another list than the five received above.
    int before = receivable();
    pilot.tap("mButtonReceive");
    EXPECT_THAT(awaitMessage(), HasSubstr("ガチャチケット"));
    EXPECT_EQ(receivable(), before - 1);
    // Still one: receiving a main mission must not ask for the daily reward a second time.
    EXPECT_EQ(timesAsked("mission/get_dailyreward"), 1);
    waitFor(ScreenName::Mission);

    // A server started afresh and a new login leave nothing to the client's memory, so gold and
    // received missions must come from what the server has kept.
    startServer();
    logIn();
    EXPECT_EQ(pool.getGameMoney(), gold + 2000);
    result(call(NetworkManager::callGetMissionList));
    EXPECT_THAT(pool.getMissionRewardReceiveAllIds(MissionContentCellData::DAILY), IsEmpty());

    // A day later the daily missions begin again and 1001 can be received at once, while the main
    // mission 2001 stays received.
    server->shiftClock(std::chrono::hours(24));
    result(call(NetworkManager::callGetMissionList));
    EXPECT_THAT(pool.getMissionRewardReceiveAllIds(MissionContentCellData::DAILY),
                ElementsAre("1001"));
    EXPECT_TRUE(pool.checkMissionStateRewardGetted(2001));
    EXPECT_THAT(complaints, IsEmpty());
}

TEST_F(Missions, FailedCallsPromiseNothingAndLeaveTheListsTrue) {
    become("rewards");
    open();
    for (const char* button : {"mButtonAllReceive", "mButtonReceive"}) {
        // The fault has to be queued before the tap, as it meets the next call of that method. The
        // count must stay at 5 after either button.
        server->next("ok", "mission/get");
        pilot.tap(button);
        acceptError();
        EXPECT_TRUE(screens.CheckDisable(kMessage));
        EXPECT_EQ(receivable(), 5);
    }
    EXPECT_EQ(timesAsked("mission/get_dailyreward"), 0);

    // Here the receipt itself succeeds and the call after it fails. The message therefore comes
    // first and the error second, the count falls from 5 to 4, and no card is shown.
    server->next("ok", "mission/get_dailyreward");
    pilot.tap("mButtonReceive");
    awaitMessage();
    acceptError();
    EXPECT_EQ(receivable(), 4);
    EXPECT_EQ(timesAsked("mission/get_dailyreward"), 1);
    EXPECT_TRUE(screens.CheckDisable(kCard));

    // The next receive asks again. Its reply names no rewards, and the pool has the last one's.
    server->rewrite("mission/get", [](const auto&, const std::string& sent) {
        boost::json::value reply = boost::json::parse(sent);
        reply.as_object().erase("anyreward_gets");
        return boost::json::serialize(reply);
    });
    pilot.tap("mButtonReceive");
    // The sign × stands before an amount, as in "プリズム ×30". Its absence means that no reward of
    // the earlier reply has been listed again.
    EXPECT_THAT(awaitMessage(), testing::Not(HasSubstr("×")));
    waitFor(kCard);
}

TEST_F(Missions, ADailyRewardThatNoReceiptWouldBringComesWithTheNextVisit) {
    become("rewards");
    const int64_t gold = pool.getGameMoney();
    open();
    // Round one receives everything and loses the daily reward, then leaves the screen and starts
    // to come back. Round two queues its fault while that change is still under way, so the
    // visit's own call meets it.
    for (long calls : {1, 2}) {  // with the last receipt, and once at every showing
        server->next("ok", "mission/get_dailyreward");
        if (calls == 1) pilot.tap("mButtonAllReceive");
        if (calls == 1) awaitMessage();
        acceptError();
        // Two seconds without a further call show that a failure isn't followed by asking again
        // and again within one showing.
        pilot.play(2);
        EXPECT_EQ(timesAsked("mission/get_dailyreward"), calls);
        EXPECT_FALSE(shows("mButtonAllReceive"));
        screens.ChangeScreen(ScreenName::Initialize);
        waitFor(ScreenName::Initialize);
        if (calls == 1) screens.ChangeScreen(ScreenName::Mission);
    }
    server->next("late", "mission/get_dailyreward");  // carried out, and too late for the client
    screens.ChangeScreen(ScreenName::Mission);
    // The client's own time limit has to run out first, hence 15 seconds of patience.
    waitFor("the time-out", [&] { return shows("DialogNetworkError"); }, 15);
    pilot.tap("DialogNetworkError/button_Type2_Retry");
    waitFor("the card", [&] { return shows(kCard); });
    pilot.play(2.7);
    EXPECT_EQ(stamps(), "xxxxx..");
    // The late call was carried out and the retry asked once more, yet the gold may rise by 2000
    // just once.
    EXPECT_EQ(pool.getGameMoney(), gold + 2000);
}

TEST_F(Missions, WhatIsDoneInADialogAboveThemCountsAtOnce) {
    open();
    pilot.tap("mButtonMainMission");
    EXPECT_EQ(receivable(), 0);
    screens.AddDialog(ScreenName::PlayerInfo);
    waitFor(ScreenName::PlayerInfo);
    // Called directly instead of through the dialog's own buttons: what counts is that the pool
    // changes while the mission screen lies underneath.
    result(call(NetworkManager::callPlayerMessageChange, "はじめまして"));
    pilot.tap("DialogPlayerInfo/buttonOK");
    waitFor("its reward", [&] { return receivable() == 1; });
    EXPECT_TRUE(shows("mMarker_MainMission"));

    auto& place = pilot.find("mListScript")->get<MissionContentListScript>()->Controller();
    // Moves the list away from its start, so that a refresh which scrolls back would be noticed at
    // the end.
    place.ResetCurrentScrollPosition(2);
    server->shiftClock(std::chrono::hours(2));  // of lives, which raise her rank
    result(call(NetworkManager::callBattlePass));
    waitFor(ScreenName::LevelUp);
    ScreenLevelUp::removeScreenLevelUp();
    // More than one rather than an exact number, since the new rank is free to complete several
    // missions. The one from her message is still waiting among them.
    waitFor("the reward for her rank", [&] { return receivable() > 1; });
    EXPECT_EQ(place.currentScrollPosition(), 2) << "the list has moved under her finger";
}

TEST_F(Missions, WithoutTheirListThePlayerGoesHome) {
    // An empty screen will do, because the test asks for nothing but the arrival there.
    addScreen<ScreenBase>(ScreenName::CityHome, "<Screen/>");
    server->next("ok", "mission/enumerate");
    screens.ChangeScreen(ScreenName::Mission);
    pilot.tap("DialogNetworkError/button_Type1_OK");
    waitFor(ScreenName::CityHome);
}

TEST_F(Missions, ABuildingWithoutRoomGoesToThePresentBox) {
    become("overflowing");
    // Compared after the receipt: the building without room must not have been put into the store
    // all the same.
    size_t buildings = pool.getSoukoEquipAll().size();
    open();
    pilot.tap("mButtonMainMission");
    pilot.tap("mButtonAllReceive");
    EXPECT_THAT(awaitMessage(), EndsWith("その他2種類のアイテムを受け取りました。\n"
                                         "※一部報酬をメールに送付しました。"));
    EXPECT_EQ(pool.getSoukoEquipAll().size(), buildings);
    waitFor(ScreenName::Mission);

    // A second receipt, all of which finds room. The note about the mail must not linger from the
    // message before.
    pilot.tap("mButtonDailyMission");
    pilot.tap("mButtonReceive");
    EXPECT_THAT(awaitMessage(), testing::Not(HasSubstr("メール")));
    waitFor(ScreenName::Mission);
}

TEST_F(Missions, ANewPlayerHasNoEventAndAnEmptyCard) {
    addScreen<ScreenBase>(ScreenName::Jinei, "<Screen/>");
    open();
    EXPECT_FALSE(pilot.find("mButtonEventMission")->get<Button>()->isInteractable());
    pilot.tap("mButtonDailyReward");
    waitFor(kCard);
    EXPECT_EQ(stamps(), ".......");
    screens.RemoveScreen(kCard);

    // Progress on a card whose days can't be found. The dialog still opens, with no cells and an
    // empty period instead of the seven plain days above.
    PoolFixture::reply(pool, R"({"daily_reward_progress": {"dr_id": 77, "day": 1}})");
    pilot.tap("mButtonDailyReward");
    waitFor(kCard);
    EXPECT_EQ(stamps(), "");
    EXPECT_EQ(textOf("DialogDailyMissionReward/mTextDailyRewardPeriod"), "");
    screens.RemoveScreen(kCard);

    pilot.tap("mButtonConfirm");
    waitFor(ScreenName::Jinei);
}

TEST_F(Missions, WhenTheEventEndsTheDailyOnesTakeItsPlace) {
    become("raids");
    open();
    pilot.tap("mButtonEventMission");
    EXPECT_FALSE(shows("mViewDailyMission"));
    // The event tab is open when its time runs out. After fetching anew the daily view has to take
    // over without a tap.
    server->shiftClock(std::chrono::days(3));
    screens.FetchAnew();
    waitFor("the daily missions", [&] { return shows("mViewDailyMission"); });
    EXPECT_FALSE(shows("mViewEventMission"));
}

TEST_F(Missions, ALongCardOpensAtTheLastDayEarnedWhichATapExplains) {
    // Alters the master data in place, which the pool hands out as const. The first day is copied
    // until there are thirty, more than the seven of the usual card.
    auto& days = const_cast<data::SD_root&>(pool.getSDPoolAll()).dailyreward.front().days;
    days.resize(30, days.front());
    // The end, the middle and the start of the card. Days count from one and cells from zero, so
    // day 14 is days[13] and child(13).
    for (int day : {30, 14, 1}) {
        days[day - 1].item_id = 40401;
        PoolFixture::reply(pool,
                           text(R"({"daily_reward_progress": {"dr_id": 1, "day": )", day, "}}"));
        screens.AddDialog(kCard, true);
        waitFor(kCard);
        pilot.play(2.6);
        // All cells have parts of the same names. A name of its own lets the tap below reach this
        // day's button and no other.
        pilot.find("mRewardsListView")->child(day - 1).name = "today";
        picture(text("long_card_", day));
        pilot.tap("today/mButtonItem");
        waitFor(ScreenName::ItemDetailCommon);
        EXPECT_EQ(textOf("Text_Name"), pool.getSDItemDataName(40401));
        pilot.tap("ScreenItemDetailCommon/buttonOutView");
        pilot.tap("mButtonClose");
    }
}

TEST_F(Missions, TheFirstGuildIsReportedOnceItsRewardHasCome) {
    become("rewards");
    // Turns daily mission 1001 into the one for joining a guild, before the screen opens and reads
    // it.
    for (auto& mission : const_cast<data::SD_root&>(pool.getSDPoolAll()).mission) {
        if (mission.ID == 1001) mission.accumulate = mission_accumulate_DEF::UNION_IN;
    }
    auto reports = [&] {
        return std::ranges::count(ShellFixture::game.services.tracking.events,
                                  AppDefine::ADJUST_ID_GUILDJOINFIRST(), &TrackedEvent::token);
    };
    open();
    // The failed receipt comes first: a report sent with the tap instead of the good reply would
    // already be counted here.
    server->next("ok", "mission/get");
    pilot.tap("mButtonAllReceive");
    acceptError();
    EXPECT_EQ(reports(), 0);
    pilot.tap("mButtonAllReceive");
    waitFor(kCard);
    EXPECT_EQ(reports(), 1);
}

TEST_F(Missions, AStepOfTheTrackReceivesOrLeadsToTheCampaign) {
    // Lays out the widget four times in a page of its own, once in the campaign style, so that no
    // mission screen is needed.
    addScreen<ScreenBase>("Track", R"(<Screen use="Page"><Row gap="40">
        <MissionActiveDegreeReward id="plain"/><MissionActiveDegreeReward id="taken"/>
        <MissionActiveDegreeReward id="far"/><MissionActiveDegreeReward id="leading" style="campaign"/>
        </Row></Screen>)");
    screens.ChangeScreen("Track");
    waitFor("Track");
    using Data = MissionActiveDegreeRewardData;
    for (auto [id, data] : {std::pair("plain", Data{Data::ACHIEVEMENT, 1001, 20}),
                            {"taken", {Data::RECEIVED, 1002, 40}},
                            {"far", {Data::NOT_ACHIEVED, 1003, 60}},
                            {"leading", {Data::ACHIEVEMENT, 1004, 100}}}) {
        pilot.find(id)->get<MissionActiveDegreeReward>()->SetRewardData(data);
    }
    picture("active_degree");
    // Both steps are in the ACHIEVEMENT state, but the one in campaign style must not ask the
    // server. The count of one below belongs to "plain"; two would mean that "leading" had
    // received as well.
    pilot.tap("leading/mButtonRewardReceive");
    pilot.tap("plain/mButtonRewardReceive");
    waitFor("its reward", [&] { return pool.checkMissionStateRewardGetted(1001); });
    EXPECT_EQ(timesAsked("mission/get"), 1);

    pilot.tap("mButtonOpenCampaignDialog");
    waitFor(ScreenName::DialogMissionCampaign);
    picture("mission_campaign");
    EXPECT_EQ(pilot.find("mItemListView")->childCount(), 10u);
    // Closes the campaign dialog, after which the page with the four steps must be in front again.
    pilot.tap("mButtonAllOver");
    waitFor("Track");
}

}  // namespace
