/*
 * Checks when the pool lights its markers and opens features. A marker usually needs several
 * things at once, such as a dot or event from the server, a high enough level from the permission
 * rows, money, or a watch time saved on the device. The tests change one of these at a time,
 * relying on the pool to keep the rest from earlier replies.
 */
#include "pool/PoolFixture.h"

using namespace game;

namespace {

struct Markers : PoolFixture {
    // These levels decide the results below: pvp from 5, raid from 8, festival from 3. The gvg row
    // is there but has no rule.
    Markers() {
        master(
            R"({"permission": [{"ID": "pvp", "rule": [{"pclvl": 5}]}, {"ID": "raid", "rule": [{"pclvl": 8}]},
                                  {"ID": "festival", "rule": [{"pclvl": 3}]}, {"ID": "gvg", "rule": []}]})");
    }
};

TEST_F(Markers, FollowTheServer) {
    EXPECT_FALSE(pool.isMissionMarker());
    reply(R"({"pc": {"level": 4, "notify_dots": [2, 9, 12]}})");
    EXPECT_TRUE(pool.isMissionMarker());
    EXPECT_TRUE(pool.isGuildMarker());
    EXPECT_FALSE(pool.isGachaMarker());
    EXPECT_FALSE(pool.isPresentMarker());
    // Level 4 is one short of pvp, so its dot is held back.
    EXPECT_FALSE(pool.isPvpMarker());
    reply(R"({"pc": {"level": 5}})");
    // Only the level was sent this time. The dots of the first reply still hold, and the one for
    // pvp now shows.
    EXPECT_TRUE(pool.isPvpMarker());
}

TEST_F(Markers, OpenFeaturesByLevel) {
    reply(R"({"pc": {"level": 5}})");
    EXPECT_TRUE(pool.isPvpJoinLevel());
    EXPECT_FALSE(pool.isRaidBattleJoinLevel());
    EXPECT_EQ(pool.getPermission_RAID(), 8);
    // Without a rule nobody gets in.
    EXPECT_FALSE(pool.isGuildJoinLevel());
    // The 0 means that no rule was found. It must not be read as open from level 0, as the check
    // above shows.
    EXPECT_EQ(pool.getPermission_GROUP(), 0);
}

TEST_F(Markers, TellOfRaids) {
    reply(R"({"pc": {"level": 8}, "openevents": {"raid": {"ID": 1}}})");
    EXPECT_FALSE(pool.isRaidMarker());
    // Battles left light the marker unless my_state is 2 or the raid is in state 1. A raid in
    // state 2 lights it without any battle count. An entry that is null has to be passed over.
    struct {
        const char* entry;
        bool isOn;
    } cases[] = {
        {R"({"battle_count": 1})", true},
        {R"({"battle_count": 0})", false},
        {R"({"battle_count": 1, "my_state": 1})", true},
        {R"({"battle_count": 1, "my_state": 2})", false},
        {R"({"raid": {"state": 1}, "battle_count": 1})", false},
        {R"({"raid": {"state": 2}})", true},
        {"null", false},
    };
    for (const auto& c : cases) {
        reply(R"({"info_all": {"info": [)" + std::string(c.entry) + "]}}");
        EXPECT_EQ(pool.isRaidMarker(), c.isOn) << c.entry;
    }
    reply(
        R"({"openevents": {"thanks": {"ID": 2}}, "info_all": {"info": [{"raid": {"state": 2}}]}})");
    EXPECT_TRUE(pool.isFestivalOpen());
    // State 2 was enough above, but now only the festival is among the open events, so the raid
    // marker stays dark.
    EXPECT_FALSE(pool.isRaidMarker());
}

TEST_F(Markers, TellWhetherTheFestivalCanBePaid) {
    reply(R"({"pc": {"level": 3}, "payservices": [{"moneyfree": 30, "moneypay": 20}],
              "openevents": {"thanks": {"ID": 7, "gra": {"need_prism1": 50, "need_prism2": 51, "need_prism6": 10}}}})");
    // Free and paid money are added: 30 + 20 = 50 just covers the first step.
    EXPECT_TRUE(pool.isFestivalMarker());
    // The second number in vv counts the steps done, and a missing one counts as none. After 1 the
    // next price is 51, more than the 50 at hand; after 5 it is need_prism6, which is 10. Progress
    // whose k isn't the festival's ID is ignored, so the first step is due again.
    std::pair<const char*, bool> cases[] = {
        {R"({"k": 7, "vv": [9, 1]})", false},  // the second step costs 51
        {R"({"k": 8, "vv": [9, 1]})", true},   // another festival
        {R"({"k": 7, "vv": [9]})", true},      {R"({"k": 7, "vv": [9, 5]})", true},
        {R"({"k": 7, "vv": [9, 6]})", false},  // all steps are done
        {R"({"k": 7, "vv": [9, -1]})", true},  // free
        {R"({"k": 7, "vv": [9, -2]})", false},
    };
    for (auto [progress, isOn] : cases) {
        reply(R"({"pc": {"flags": {"thanx": [)" + std::string(progress) + "]}}}");
        EXPECT_EQ(pool.isFestivalMarker(), isOn) << progress;
    }
}

TEST_F(Markers, ComeBackInTheShopEveryMorning) {
    using Settings = SettingSaveData;
    EXPECT_TRUE(pool.isMarkerShopTabButton(SHOP_CATEGORY::ONE_ITEM));
    // The shop's day turns at 04:00, so a visit at 04:30 holds until 03:59:59 of the next morning.
    Settings::SaveShopScreenWatchTime(Settings::SAVE_KEY_ONEITEMSHOP_WATCHTIME,
                                      static_cast<int>(unixTime("2024-04-30 04:30:00")));
    now = unixTime("2024-05-01 03:59:59");
    EXPECT_FALSE(pool.isMarkerShopTabButton(SHOP_CATEGORY::ONE_ITEM));
    now += 1;
    EXPECT_TRUE(pool.isMarkerShopTabButton(SHOP_CATEGORY::ONE_ITEM));
    now = unixTime("2024-04-30 04:29:55");  // a slow answer has set the clock back
    // Now lies before the saved visit but in the same shop day, so the marker stays off.
    EXPECT_FALSE(pool.isMarkerShopTabButton(SHOP_CATEGORY::ONE_ITEM));
    now = unixTime("2024-04-30 03:59:59");  // the clock was ahead
    // This is the shop day before the saved one. A visit counts only for its own day, so a saved
    // time in the future can't keep the marker away.
    EXPECT_TRUE(pool.isMarkerShopTabButton(SHOP_CATEGORY::ONE_ITEM));
}

TEST_F(Markers, TellOfNotices) {
    visitShops();
    // The home marker has to be dark first; otherwise lighting it below would say nothing about
    // the notice.
    ASSERT_FALSE(pool.isHomeMarker());
    reply(R"({"last_info_time": 1000})");
    EXPECT_TRUE(pool.isNoticeMarker());
    EXPECT_TRUE(pool.isHomeMarker());
    SettingSaveData::SaveNoticeWatchTime(1000);
    // A notice that is exactly as old as the last look counts as seen.
    EXPECT_FALSE(pool.isNoticeMarker());
}

TEST_F(Markers, WarnOfTheDailyMissions) {
    master(R"({"mission": [{"ID": 5, "accumulate": 8}, {"ID": 6, "accumulate": 1}]})");
    // None of these warns: 4 has no master row, 5 is already in state 1, and 6 has another
    // accumulate than 8.
    reply(R"({"mission_progress": [{"data_id": 4}, {"data_id": 5, "state": 1}, {"data_id": 6}]})");
    EXPECT_FALSE(pool.isHomeDailyMissionWarning());
    reply(R"({"mission_progress": [{"data_id": 5}]})");
    EXPECT_TRUE(pool.isHomeDailyMissionWarning());
}

TEST_F(Markers, ListTheSwitchesOfTheSettings) {
    TextManager::instance().SetTable(
        "NOTIFICATIONSETTING_NAME1,留守\nNOTIFICATIONSETTING_NAME2,2\n"
        "NOTIFICATIONSETTING_NAME4,4\nNOTIFICATIONSETTING_NAME5,5\n");
    SettingSaveData::SaveLocalNotificationFlag(1, 0);
    auto reminders = pool.getNotificationSettingList();
    ASSERT_EQ(reminders.size(), 4u);  // none for battles between guilds
    EXPECT_EQ(reminders[0].name, "留守");
    // The index runs against the flag: a saved 0 selects 1, and a flag of 1 selects 0. Reminders
    // start out as switched on, auto-sale as switched off.
    EXPECT_EQ(reminders[0].selected, 1);
    EXPECT_EQ(reminders[1].selected, 0);
    reply(R"({"pc": {"flags": {"auto_sale_2": 1}}})");
    EXPECT_EQ(pool.getAutoSellList()[1].selected, 0);
    EXPECT_EQ(pool.getAutoSellList()[2].selected, 1);
}

TEST_F(Markers, GiveTheLinesOfTheLottery) {
    master(R"({"agent_detail": [{"ID": 10001, "claft_serif": ["ようこそ\\n市長", "1", "2"]}]})");
    // The row holds a backslash and an n, which the pool turns into a real line break.
    EXPECT_EQ(pool.getClaftSerifOpen(10001), "ようこそ\n市長");
    EXPECT_EQ(pool.getClaftSerifOpen(10002), "");
    EXPECT_EQ(pool.getClaftSerifResult(10001, 4), "2");
    // A rarity with no line of its own gives an empty text, as does an agent without a row.
    EXPECT_EQ(pool.getClaftSerifResult(10001, 1), "");
    EXPECT_EQ(pool.getClaftSerifResult(10001, 7), "");
}

}  // namespace
