/*
 * Checks missions and rewards: which missions are listed and in what order, which wait for a
 * feature, how received rewards are added up, and how the daily calendar is filled. Master rows
 * describe the missions and replies bring their progress, and a mission needs both to appear. The
 * last test uses the whole client instead of the pool alone, and follows each page number to the
 * screen it opens.
 */
#include <thread>

#include "pool/ClientFixture.h"
#include "records/replies/RewardRecords.h"

using namespace game;
using testing::ElementsAre;

namespace {

struct Missions : PoolFixture {
    Missions() {
        master(R"({
            "mission": [
                {"ID": 1, "tab": 1, "name": "ライブ", "achievementconditiontext": "3回ライブをする", "goal": 9,
                 "transition_page": 2, "reward": [{"item_id": 40001, "num": 5}, {"item_id": 40002, "num": 6}]},
                {"ID": 2, "tab": 1}, {"ID": 3, "tab": 1}, {"ID": 4, "tab": 1, "before": 2},
                {"ID": 5, "tab": 1, "before": 3}, {"ID": 6, "tab": 1, "before": 99}, {"ID": 7, "tab": 2},
                {"ID": 8, "tab": 1, "accumulate": 8}, {"ID": 9, "tab": 1, "transition_page": 7},
                {"ID": 10, "tab": 1, "before": 99}],
            "item": [{"ID": 40001, "name": "キャンディ"}, {"ID": 40003, "usage": 1}],
            "permission": [{"ID": "pvp", "rule": [{"pclvl": 5}]}, {"ID": "raid", "rule": [{"pclvl": 8}]},
                           {"ID": "gvg", "rule": [{"pclvl": 10}]}]})");
    }
    // Gives the ids in the order of the pool's list, which is part of what is tested.
    std::vector<int> listed(int tab) {
        std::vector<int> ids;
        for (const auto& mission : pool.getMissionDataList(tab)) ids.push_back(mission.missionId);
        return ids;
    }
};

TEST_F(Missions, AreListedByTheirState) {
    EXPECT_TRUE(listed(1).empty());
    reply(R"({"mission_progress": [
        {"data_id": 3, "state": 2}, {"data_id": 1, "cur": 1, "goal": 3}, {"data_id": 10, "state": 1},
        {"data_id": 2, "state": 1}, {"data_id": 4}, {"data_id": 5, "state": -1}, {"data_id": 6},
        {"data_id": 7, "state": 1}, {"data_id": 8, "state": 1}, {"data_id": 9, "state": 1}, {"data_id": 77, "state": 1}]})");
    // Those ready to be received come first (2, 10), then the open ones (1, 4, 5), then the
    // finished 3; within each group the ids rise. Mission 6 waits for 99, which has no progress,
    // but 10 waits for the same one and is shown because it is already in state 1. The daily
    // mission 8 is left out, as are 9, whose page is still locked, and 77, which has no row.
    EXPECT_THAT(listed(1), ElementsAre(2, 10, 1, 4, 5, 3));
    EXPECT_THAT(listed(2), ElementsAre(7));
    EXPECT_FALSE(pool.isMissionTabEnable(3));
    // The ids are sorted as texts, which puts 10 before 2. Mission 8 can be received although the
    // list above doesn't show it; the locked 9 can't.
    EXPECT_THAT(pool.getMissionRewardReceiveAllIds(1), ElementsAre("10", "2", "8"));

    // This is mission 1. The goal of 3 from the reply replaces the 9 of its row, and only the
    // first of its two rewards is shown.
    auto mission = pool.getMissionDataList(1)[2];
    EXPECT_EQ(mission.detail, "3回ライブをする");
    EXPECT_EQ(mission.rewardName, "キャンディ");
    EXPECT_EQ(mission.rewardNum, 5);
    EXPECT_EQ(mission.progressMax, 3);
    EXPECT_EQ(pool.getMissionDataList(1)[0].rewardName, "");
}

TEST_F(Missions, WaitForWhatTheyLeadTo) {
    // Pages 6 and 13 wait for pvp at level 5, pages 8 and 15 for the raid at 8, and page 17 for
    // gvg at 10. The raid pages also need the open event, so they are held back again at level 10
    // without it. Pages 7 and 14 are held back in all of these cases.
    struct {
        int level;
        const char* events;
        std::vector<int> heldBack;
    } cases[] = {
        {4, R"({"raid": {"ID": 1}})", {6, 7, 8, 13, 14, 15, 17}},
        {5, R"({"raid": {"ID": 1}})", {7, 8, 14, 15, 17}},
        {8, R"({"raid": {"ID": 1}})", {7, 14, 17}},
        {10, "{}", {7, 8, 14, 15}},
    };
    for (const auto& c : cases) {
        // The events are set to null first, so that each case starts without those of the case
        // before.
        reply(engine::text(R"({"pc": {"level": )", c.level, R"(}, "openevents": null})"));
        reply(engine::text(R"({"openevents": )", c.events, "}"));
        std::vector<int> heldBack;
        for (int page = 0; page <= 18; ++page) {
            data::SD_Mission mission;
            mission.transition_page = page;
            // True means that the mission is held back, not that it is unlocked.
            if (pool.checkMissionUnlockLevel(mission)) heldBack.push_back(page);
        }
        EXPECT_EQ(heldBack, c.heldBack) << c.level;
    }
}

TEST_F(Missions, AreCountedEveryDay) {
    TextManager::instance().SetTable(
        "DAIRY_MISSION_CLEARTITLE,あと{0}\n"
        "DAIRY_MISSION_CLEARTITLE_CLEARED,達成\n"
        "DAIRY_MISSION_CLEARCOUNT_V,{0}/{1}\n");
    EXPECT_EQ(pool.getDailyMissionClearCountTitleText(), "");
    EXPECT_EQ(pool.getDailyMissionClearCountText(), "");
    // States -1 and 0 both count as running and show 2 of 7. States 1 and 2 both count as cleared,
    // which changes the title and empties the count. Mission 1 is also in progress but has no
    // accumulate of 8, so it must not be picked.
    struct {
        int state;
        const char *title, *count;
    } cases[] = {{-1, "あと7", "2/7"}, {0, "あと7", "2/7"}, {1, "達成", ""}, {2, "達成", ""}};
    for (const auto& c : cases) {
        reply(engine::text(
            R"({"mission_progress": [{"data_id": 1}, {"data_id": 8, "cur": 2, "goal": 7, "state": )",
            c.state, "}]}"));
        EXPECT_EQ(pool.getDailyMissionClearCountTitleText(), c.title) << c.state;
        EXPECT_EQ(pool.getDailyMissionClearCountText(), c.count) << c.state;
    }
}

TEST_F(Missions, BringRewardsThatAreAddedUp) {
    EXPECT_TRUE(pool.getMissionReceiveItemDataAll().empty());
    reply(
        R"({"anyreward_gets": [{"item_id": 40002, "num": 1}, {"item_id": 0, "num": 9}, {"item_id": 40001, "num": 4},
                                 {"item_id": 40002, "num": 2}, {"item_id": 40003, "num": 7}, {"item_id": 40002, "num": 3}]})");
    std::vector<std::pair<int, int>> rewards;
    for (const auto& reward : pool.getMissionReceiveItemDataAll()) {
        rewards.emplace_back(reward.item_id, reward.num);
    }
    // The three lots of 40002 become 1 + 2 + 3 = 6, and the entry with item 0 is dropped. 40003
    // comes first although it arrived late; it is the one whose row has a usage. The other two
    // follow by id.
    EXPECT_THAT(rewards,
                ElementsAre(std::pair(40003, 7), std::pair(40001, 4), std::pair(40002, 6)));
}

TEST_F(Missions, FillACalendar) {
    // With no calendar known there is still an agent to show, 10001, but no days. The texts must
    // also accept a null row.
    auto unknown = pool.getDailyRewardAllData();
    EXPECT_EQ(unknown.pickUpVessamorId, 10001);
    EXPECT_TRUE(unknown.rewards.empty());
    EXPECT_EQ(pool.getDailyMissionPeriodText(nullptr), "");
    EXPECT_EQ(pool.getDailyMissionVessamorGraPath(nullptr), "");

    master(engine::text(
        R"({"agent": [{"ID": 10003, "name": "桜", "icon_asset_id": "I3", "stand_gra_asset_id": "S3"}],
            "dailyreward": [{"ID": 4, "agent_id": 10003, "begin": )",
        unixTime("2024-05-01 00:00:00"), R"(, "end": )", unixTime("2024-05-07 23:59:59"),
        R"(, "days": [{"item_id": 40001, "item_num": 3}, {"item_id": 40002}, {"item_id": 40003}]}]})"));
    TextManager::instance().SetTable("START_END,{0}～{1}\n");
    using Pool = DataPoolManager;
    // Days before today are GOT, today is GETNOW, later ones are NOT_GOT. Today counts from 1, so
    // 0 leaves all three open, and 4 lies past the end and makes all of them GOT.
    std::pair<int, std::vector<int>> cases[] = {
        {0, {Pool::NOT_GOT, Pool::NOT_GOT, Pool::NOT_GOT}},
        {1, {Pool::GETNOW, Pool::NOT_GOT, Pool::NOT_GOT}},
        {3, {Pool::GOT, Pool::GOT, Pool::GETNOW}},
        {4, {Pool::GOT, Pool::GOT, Pool::GOT}},
    };
    for (const auto& [today, states] : cases) {
        reply(engine::text(R"({"daily_reward_progress": {"dr_id": 4, "day": )", today, "}}"));
        std::vector<int> shown;
        for (const auto& day : pool.getDailyRewardAllData().rewards) shown.push_back(day.isGot);
        EXPECT_EQ(shown, states) << today;
    }
    auto calendar = pool.getDailyRewardAllData();
    EXPECT_EQ(calendar.pickUpVessamorName, "桜");
    EXPECT_EQ(calendar.rewards[0].rewardNum, 3);
    // The index starts at 0, the number of the day at 1.
    EXPECT_EQ(calendar.rewards[2].dayNum, 3);
    const data::SD_Dailyreward* row = pool.getCurrentDailyRewardData();
    EXPECT_EQ(pool.getDailyMissionPeriodText(row), "2024/05/01～2024/05/07");
    // The row belongs to the master data and is const, so a copy is changed instead.
    data::SD_Dailyreward open = *row;
    open.begin = 0;
    // A begin of 0 leaves its side blank. Once both ends are 0 the whole text is empty, without a
    // lone separator.
    EXPECT_EQ(pool.getDailyMissionPeriodText(&open), "～2024/05/07");
    open.end = 0;
    EXPECT_EQ(pool.getDailyMissionPeriodText(&open), "");
    // The two overloads give different pictures: a calendar row leads to the agent's icon, an
    // agent id to the standing picture. An agent without a row gives an empty path.
    EXPECT_THAT(pool.getDailyMissionVessamorGraPath(row), testing::EndsWith("/icon/I3.png"));
    EXPECT_THAT(pool.getDailyMissionVessamorGraPath(10003), testing::EndsWith("/l/S3.png"));
    EXPECT_EQ(pool.getDailyMissionVessamorGraPath(10004), "");
}

struct Pages : ClientFixture {};

TEST_F(Pages, OpenTheirScreen) {
    std::string log;
    // Listens from the start, since the line about the music may be written while one of the first
    // pages opens.
    engine::LogListener listener([&](auto, const std::string& line) { log += line; });
    auto master = std::make_shared<data::SD_root>();
    engine::parseJson(R"({"map": [{"ID": 60001, "area_id": 3}]})", *master);
    game.pool.SetSDPool(master);
    // The running battle decides the area of page 1: stage 60001 lies in area 3 of the map, hence
    // the 3 after that screen's name.
    reply(R"({"battles": [{"battle_id": "1", "stage_id": 60001}]})");
    // Each text is the id of the screen and, after a blank, the argument it is opened with, if
    // that is an area or a shop category. Numbers outside 1 to 17, here 0 and 18, lead to the
    // guild like 17 does.
    std::pair<int, const char*> cases[] = {
        {1, "ScreenBattleStageSelect 3"},
        {2, "ScreenQuest"},
        {3, "ScreenJinei"},
        {4, "ScreenEquipOmikuji"},
        {6, "ScreenPvpTop"},
        {5, "DialogDailyMissionReward"},
        {7, "ScreenGvgTop"},
        {8, "ScreenRaidTop"},
        {9, "ScreenChat"},
        {10, "DialogPlayerInfo"},
        {11, "ScreenShop 1"},
        {12, "ScreenCityHome"},
        {13, "ScreenPvpTop"},
        {14, "ScreenGvgTop"},
        {15, "ScreenRaidTop"},
        {16, "ScreenCharge"},
        {17, "ScreenGuild"},
        {0, "ScreenGuild"},
        {18, "ScreenGuild"},
    };
    for (auto [page, opened] : cases) {
        // Only the part before the blank is the screen's id. Without a blank, find gives npos and
        // substr keeps the whole text.
        standIn(std::string(opened).substr(0, std::string(opened).find(' ')));
        game.pool.TransitionPage(page);
        const ScreenBase* screen = front();
        std::string shown = screens.CurrentFrontmostScreenId();
        const std::any& with = screen->Argument;
        // The pointer form of any_cast gives null for another type instead of throwing, so a
        // screen with no such argument adds nothing. The type must match exactly: a shop category
        // isn't found as an int32_t.
        if (auto* area = std::any_cast<int32_t>(&with)) shown += engine::text(" ", *area);
        if (auto* shop = std::any_cast<SHOP_CATEGORY>(&with))
            shown += engine::text(" ", int(*shop));
        EXPECT_EQ(shown, opened) << page;
    }
    // That of the area, which isn't there.
    pilot.waitFor(
        "music",
        [&] {
            // Gives other threads a moment of real time between the checks, as game time alone
            // doesn't let them work.
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
            return log.find("/17_0000_0004.wav") != std::string::npos;
        },
        600);
}

}  // namespace
