/*
 * Checks the guild contest's hall, its generated combats and its map, where four lives of ten
 * minutes fill the time from 20:00 to 20:40. The tests set one clock for server and client, and
 * the map takes its phase, overlays and fighters from it. setTime() alone leaves the map to notice
 * the hour, while comeBackAt() also reports a return to the app. Several tests start something in
 * one phase and check that it is gone in the next.
 */
#include "battle_view/actors/CharacterUnit.h"
#include "events/gvg/map/ScreenGvgMap.h"
#include "events/gvg/top/ScreenGvgTop.h"
#include "records/replies/GvgRecords.h"
#include "shell/display/CameraManager.h"
#include "shell/text/TextManager.h"
#include "startup/HomeWorld.h"

using namespace game;
using namespace std::chrono_literals;
using Phase = ScreenGvgMap::GvgPhaseType;

namespace {

constexpr const char *kBegin = ScreenName::GvgPerformancePhaseBegin,
                     *kFinished = ScreenName::GvgPerformancePhaseFinished,
                     *kResult = ScreenName::GvgPerformanceResult;

struct WorldLive : HomeWorld {
    void become(const char* player) {
        HomeWorld::become(player);
        enterTown();
    }
    void open(const char* screen) {
        screens.ChangeScreen(screen);
        waitFor(screen, [&] { return screens.GetCurrentScreenId() == screen; });
    }
    // The fade mask must be gone too, or a tap that follows could fall into the fade.
    void waitUntilShown(const std::string& name, double most = 10) {
        waitFor(name, [&] { return shows(name) && !fades.CheckMaskEnabled(); }, most);
    }
    ScreenGvgTop& hall() { return *screens.GetScreen<ScreenGvgTop>(ScreenName::GvgTop); }
};

struct WorldLiveMap : WorldLive {
    WorldLiveMap() { become("member"); }
    void setTime(TimeSpan timeOfDay) {
        // Dividing by one second gives a plain count: 20h + 5min is 72300 seconds after the day's
        // start. Server and client get the same moment, so that they agree on the phase.
        int64_t now = pool.getDayStart() + timeOfDay / 1s;
        server->setClock(now);
        pool.SetDiffTime(now);
    }
    void openAt(TimeSpan timeOfDay) {
        setTime(timeOfDay);
        open(ScreenName::GvgMap);
    }
    void comeBackAt(TimeSpan timeOfDay) {
        setTime(timeOfDay);
        Ui::get().platform.resumed.raise();
    }
    static ScreenGvgMap& map() { return *ScreenGvgMap::loaded(); }
    static auto figures() { return map().ObjSkeletonBase().findAll<CharacterUnit>(); }
};

TEST_F(WorldLive, TheHallSaysWhyOneCannotEnter) {
    enterTown();
    open(ScreenName::GvgTop);
    waitUntilShown("mButtonSearch");
    // She belongs to no group, so the closed button and its reason must come without asking for
    // members.
    EXPECT_EQ(timesAsked("unionadm/members"), 0);
    EXPECT_FALSE(pilot.find("mButtonEntry")->get<Button>()->isInteractable());
    EXPECT_EQ(textOf("mTextExplanatoryText"),
              TextManager::instance().Get("NOTENTRY_BECAUSE_NOTGROUPMEMBER"));
}

TEST_F(WorldLive, ALeaderEntersOnlyAfterSayingYes) {
    become("guild");
    open(ScreenName::GvgTop);
    waitUntilShown("mMatchingView");
    EXPECT_EQ(textOf("mOwnGroupInfo/mTextNumberOfPeople"), "6");
    GvgInfoParam info = pool.getEntryGvgInfoParam();
    info.phaseState = VersusQueries::GVG_PHASE_STATE::BATTLE;
    info.situation = VersusQueries::GVG_BATTLE_SITUATION::BEHIND;
    info.round = 2;
    hall().UpdateView(info);
    EXPECT_EQ(textOf("mEntryViwe/mTextMessage"), "第2ライブを開催中！\n戦況：BEHIND");
    EXPECT_TRUE(shows("mPhaseLivebattleObject") && !shows("mPhaseMatchingObject"));

    info.entryState = VersusQueries::GVG_ENTRY_STATE::NOT_ENTRY;
    hall().UpdateView(info);
    pilot.play(0.1);
    const long before = timesAsked("depot/equip_list");
    // Entry is pressed twice, answered first with No and then with Yes. Only the second may ask
    // for the equipment list, hence exactly one more request.
    for (const char* button : {"mButtonEntry", "button_Type4_No", "mButtonEntry",
                               "button_Type4_Yes", "button_Type2_Decide"}) {
        waitUntilShown(button);
        pilot.tap(button);
    }
    waitUntilShown("mMatchingView");
    pilot.play(0.1);
    EXPECT_EQ(timesAsked("depot/equip_list"), before + 1);

    pilot.tap("mButtonLiveReward");
    waitUntilShown("mParentDailyRewardItems/imagebase");
    EXPECT_EQ(textOf("mParentRankingRewardItems/text_count"), "×300");
    pilot.tap("mButtonStarLeagueTab");
    pilot.play(0.5);
    EXPECT_EQ(textOf("mParentRankingRewardItems/text_count"), "×500");
}

TEST_F(WorldLive, AHallThatCannotBeLoadedLeadsHome) {
    become("member");
    for (const char* method : {"union/home", "unionadm/members", "gvg/state"}) {
        SCOPED_TRACE(method);
        server->next("ok", method);
        open(ScreenName::GvgTop);
        waitFor(ScreenName::DialogNetworkError);
        pilot.tap("DialogNetworkError/button_Type1_OK");
        waitFor(ScreenName::CityHome);
    }
}

TEST(WorldLiveCombats, TheWinnerStaysOnAndCountsHerWins) {
    for (int round = 0; round < 50; ++round) {
        GvgProgressParam param = GvgProgressCtrl::createProgressData();
        auto& combats = param.ListGvgProgressCombatResultPair;
        ASSERT_EQ(combats.size(), 4u);
        // Each side begins with one agent, and the loser of each of the first three combats is
        // replaced. Losers 1, 1, 0 turn {1, 1} into {2, 3}; nobody follows the loser of the
        // fourth.
        std::array brought{1, 1};
        int streak = 0;
        for (size_t i = 1; i < combats.size(); ++i) {
            size_t loser = combats[i - 1].loser(), winner = 1 - loser;
            // The streak belongs to the winner of the combat before. With losers 1, 1, 0 it runs
            // 1, 2, 1, because side 1 then wins for the first time. Testing i first keeps the look
            // two combats back inside the list.
            streak = i > 1 && combats[i - 2].loser() == loser ? streak + 1 : 1;
            ++brought[loser];
            EXPECT_EQ(combats[i].of(winner).AgentId, combats[i - 1].of(winner).AgentId);
            EXPECT_EQ(combats[i].of(winner).Message, text(streak, "連勝"));
            EXPECT_EQ(combats[i].of(loser).Message, "挑戦者");
        }
        EXPECT_EQ(brought, (std::array{param.PutAgentCountL, param.PutAgentCountR}));
    }
}

TEST_F(WorldLiveMap, ThePhaseFollowsTheTimeOfDay) {
    openAt(12h);
    // Each case holds a time, whether the live is already over, and the phase and index expected.
    // Progress counts lives from 1: 20:15 lies in the second ten minutes, 20:39:58 still in the
    // fourth. Being over turns 20:05 into Result but leaves 19:45 an Interval.
    const std::tuple<TimeSpan, bool, Phase, int> cases[] = {
        {8h - 2s, false, Phase::Disable, 0},           {8h, false, Phase::Prepare, 0},
        {19h + 30min, false, Phase::Interval, 0},      {19h + 45min, true, Phase::Interval, 0},
        {20h + 5min, true, Phase::Result, 0},          {20h + 15min, false, Phase::Progress, 2},
        {20h + 40min - 2s, false, Phase::Progress, 4}, {20h + 40min, false, Phase::Result, 0},
    };
    for (auto [time, isOver, phase, index] : cases) {
        setTime(time);
        map().FixPhase(isOver);
        EXPECT_EQ(std::pair(map().phaseType, map().phaseIndex), std::pair(phase, index))
            << time.count();
    }
    EXPECT_EQ(textOf("textRemainTime"), "--:--:--");

    // With less than a second left, it still goes on.
    setTime(19h + 30min - 1s);
    // After 0.3 seconds 19:30 is not yet reached; 1.5 more pass it. FixPhase is not called again
    // after that, so the map has to change its phase by itself.
    pilot.play(0.3);
    map().FixPhase(false);
    ASSERT_EQ(map().phaseType, Phase::Prepare);
    pilot.play(1.5);
    EXPECT_EQ(map().phaseType, Phase::Interval);
}

TEST_F(WorldLiveMap, AnEveningPlaysItself) {
    openAt(20h - 10s);
    for (int live = 1; live <= 4; ++live) {
        SCOPED_TRACE(live);
        waitUntilShown(kBegin, 15);
        EXPECT_EQ(textOf("textLiveCount"), text("第", live, "ライブ"));
        waitFor("the fighters", [&] { return figures().size() == 8; });
        pilot.tap(live % 2 ? "buttonChat" : "buttonAgent");
        EXPECT_EQ(shows("cityChatGuild"), live % 2 == 1);
        waitUntilShown(kFinished, 30);
        // No fifth live follows, so the result is awaited instead of the map.
        if (live == 4) break;
        waitFor(ScreenName::GvgMap);
        EXPECT_TRUE(figures().empty());
        // After the first live this is 20:09:57. No resumed event is raised, so the running map
        // must start the second by itself.
        setTime(20h + live * 10min - 3s);  // nothing happens until the count runs out
    }
    waitUntilShown(kResult);
    pilot.tapAt({960, 540});  // too early
    pilot.tap(text(kResult, "/buttonOutView"));
    waitFor(ScreenName::GvgMap);
    EXPECT_EQ(map().phaseType, Phase::Result);
}

TEST_F(WorldLiveMap, WhoComesLateSeesWinnersAndLosers) {
    openAt(20h + 5min);
    pilot.play(3);
    std::map<std::string, int> motions;
    for (CharacterUnit* figure : figures()) ++motions[figure->skeleton().GetAnimationName(0)];
    EXPECT_EQ(motions, (std::map<std::string, int>{{"12_0000_0132", 4}, {"12_0000_0142", 4}}));

    // The overlay of this live must not end the combats of the next.
    waitUntilShown(kFinished);
    // The first live's closing overlay is still up as the second begins. Six seconds give its late
    // end time to remove the new fighters, which must not happen.
    comeBackAt(20h + 10min);
    pilot.play(6);
    EXPECT_EQ(figures().size(), 8u);
}

TEST_F(WorldLiveMap, NothingGoesOnAfterItsPhaseOrOverAnotherScreen) {
    openAt(20h);
    waitUntilShown(kBegin);
    comeBackAt(21h);
    pilot.play(3);
    EXPECT_FALSE(shows(kBegin));
    EXPECT_TRUE(figures().empty());

    // No time is played between the two returns, so the second meets a start that is still under
    // way.
    comeBackAt(20h + 6s);
    comeBackAt(21h);  // amid the staggered start
    pilot.play(2);
    EXPECT_TRUE(figures().empty());

    comeBackAt(20h + 35min);
    waitUntilShown(kFinished);
    open(ScreenName::Quest);
    comeBackAt(20h);
    // Looks after each second, since an overlay that came and went over the other screen would
    // escape a single check at the end.
    for (int second = 0; second < 6; ++second) {
        pilot.play(1);
        EXPECT_FALSE(shows(kBegin) || shows(kFinished) || shows(kResult));
    }
    EXPECT_TRUE(figures().empty());
}

TEST_F(WorldLiveMap, AnOverlayThatStillLoadsEndsWithItsPhase) {
    openAt(12h);
    comeBackAt(20h);
    // The second live's time comes right after the first's, with no wait for the first overlay.
    // The one that finally shows must name the second.
    comeBackAt(20h + 10min);
    waitUntilShown(kBegin);
    EXPECT_EQ(textOf("textLiveCount"), "第2ライブ");
    waitFor("the fighters", [&] { return figures().size() == 8; });

    comeBackAt(20h + 35min);
    // Waits only until loading has begun, because the map has to be left before the overlay shows.
    waitFor("its loading", [&] { return screens.GetScreenStatus(kFinished) != screens.NONE; });
    open(ScreenName::Quest);
    pilot.play(1);
    EXPECT_FALSE(shows(kFinished));
}

TEST_F(WorldLiveMap, AChosenGirlChangesWhatPointsAndTheBackKeyDo) {
    openAt(12h);
    waitUntilShown("buttonCell");
    pilot.tap("buttonCell");
    waitUntilShown("imageArrow");
    pilot.tap("point/buttonBase");
    waitFor(ScreenName::DialogMultipurpose);
    pilot.tap("button_Type1_OK");
    waitFor(ScreenName::GvgMap);
    // With a girl chosen, a point opened the general dialog. The back key must only drop that
    // choice and stay on the map, where the same point then opens its details.
    screens.OnBackKey();
    EXPECT_FALSE(map().GetShowAgent() || shows("imageArrow"));
    pilot.tap("point/buttonBase");
    waitFor(ScreenName::DialogGvgPointDetail);
    EXPECT_EQ(pilot.find("objContent")->child(3).size().y, 816);
}

TEST_F(WorldLiveMap, WhatTheLargeChatShowsCountsAsRead) {
    openAt(12h);
    pilot.tap("buttonChatZoom");
    // The marker is read only once the messages show, since showing them is what has to clear it.
    waitUntilShown("citychat_guild/txt_main");
    EXPECT_FALSE(ChatManager::Instance().checkLatestMessageMarker(ChatManager::CHAT_CHANNEL_GUILD));
}

TEST_F(WorldLiveMap, WhatWaitsForARealSeasonWorks) {
    openAt(12h);
    waitFor(ScreenName::GvgMap);
    Reply top = result(ScreenGvgMap::sendGvgTopView());
    ASSERT_TRUE(top && top->gvg);
    EXPECT_EQ(top->gvg->top.vs_union_ids, std::vector<std::string>{"3001"});
    Reply spot = result(ScreenGvgMap::sendGvgSpotView());
    ASSERT_TRUE(spot && spot->gvg);
    EXPECT_EQ(spot->gvg->spots.at(0).current_spot, 4);

    // From the upper wall down to its castle.
    map().ListGvgMapPointCtrl[2]->UpdateInfo(GvgMap::Direction::Left, true,
                                             GvgMap::Direction::Left);
    EXPECT_NEAR(pilot.find("objMarch")->rotation.z, 258.2, 0.1);
    EXPECT_TRUE(shows("imageMarker"));

    ShellFixture::game.app.layouts.load("layouts/GvgMarchTrial.xml")->instantiate(map().object());
    pilot.play(0.8);
    const Object& arrow = *pilot.find("ScreenGvgMap/arrow");
    EXPECT_GT(arrow.layout.position.x, 0);
    pilot.tap("AnimationStart");
    EXPECT_LT(arrow.layout.position.x, -400);

    // The outline sits on the camera, which is still there after the map is left, so leaving must
    // take it off. The picture is written but not compared with anything.
    map().OutlineEffectEnable(true);
    pilot.takePicture(engine::App::besideProgram("outlined_map.png"));
    open(ScreenName::GvgTop);
    EXPECT_FALSE(CameraManager::Instance().camera->object().get<OutlineEffect>());
    waitUntilShown("mMatchingView");
}

}  // namespace
