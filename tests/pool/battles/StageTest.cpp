/*
 * Checks what the pool derives about stages, areas, enemies, boss challenges and the battles
 * fought while the player was away. The fixture loads master tables and then a battle standing on
 * stage 60001, so most tests only send the further reply they need. Answers usually join the two
 * sources: master rows give names, areas and prices, while replies give progress and counts.
 * Several tests ask before the reply arrives, which pins the default for absent data.
 * Time-dependent answers are steered through now and deviceClock.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"
#include "records/replies/BattleRecords.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// The endless battle is at stage 60001.
struct Stages : PoolFixture {
    Stages() {
        master(R"({
            "map": [{"ID": 60001, "area_id": 1, "name": "駅前", "title": "電車", "drop_item_id": [40001, 40002],
                     "boss": [{"farming": 50, "industry": 50, "commerce": 10}],
                     "boss_enemy": [{"id": 50001}, {"id": 50002}, {"id": 50001}]},
                    {"ID": 60011, "area_id": 2},
                    {"ID": 60002, "area_id": 1, "boss": [{"farming": 10, "industry": 50, "commerce": 50}],
                     "boss_enemy": [{"id": 50001}, {"id": 50001}]},
                    {"ID": 60003, "area_id": 1, "boss": [{"farming": 1, "industry": 2, "commerce": 3}]}],
            "area": [{"ID": 2}, {"ID": 1}],
            "battle_enemy": [{"ID": 50001, "chara_id": 10001, "farming": 1, "industry": 2, "commerce": 4, "gdp": 8,
                              "satisfaction": 16, "mental": 32, "offence": 64, "defence": 128},
                             {"ID": 50002, "farming": 2000000000, "industry": 2000000000}],
            "agent": [{"ID": 10001, "has_landmark": 20001}],
            "equip": [{"ID": 20001, "icon128_asset_id": "tower", "rarity": 3}, {"ID": 20002, "rarity": 1}],
            "item": [{"ID": 40001, "name": "飴"}, {"ID": 40301, "name": "挑戦券", "usage": 8}],
            "vipflag": [{"viplevel": 0}, {"viplevel": 5, "boss_shortcut": 1}, {"viplevel": 3, "boss_shortcut": 1},
                        {"viplevel": 2, "buy_boss_tm": 4}],
            "bossbattle": [{"count": 1, "money": 1}, {"count": 3, "money": 30}, {"count": 5, "money": 50},
                           {"count": 4, "money": 40}]})");
        // Two challenges are already bought, and the prices and purchase limits below continue
        // from there.
        reply(R"({"battles": [{"stage_id": 60001, "bossbattle_exec_count_for_money": 2}]})");
    }
    // Reports progress for stage 60001 alone; the other stages of the area are then known from
    // master data only.
    void stage(const std::string& progress) {
        reply(R"({"battle": {"stage_list": {"stage": [{"id": 60001, )" + progress + "}]}}}");
    }
};

TEST_F(Stages, ShowTheWayToTheBoss) {
    // The countdown is boss_needs less normal_cleared, held at 0: 5 - 4 gives 1, while 5 - 7 gives
    // 0. In these rows isClear goes with normal victories even while some are still needed,
    // isDestroy with boss_cleared, and isSelected with is_now.
    struct {
        const char* progress;
        bool isOpen, isClear, isDestroy, isSelected;
        int countDown;
    } cases[] = {
        {R"("is_open": 1, "boss_needs": 5)", true, false, false, false, 5},
        {R"("is_open": 1, "is_now": 1, "boss_needs": 5, "normal_cleared": 4)", true, true, false,
         true, 1},
        {R"("is_open": 0, "is_now": 0, "boss_needs": 5, "normal_cleared": 7)", false, true, false,
         false, 0},
        {R"("is_open": 1, "is_now": 1, "boss_needs": 0, "boss_cleared": 1)", true, false, true,
         true, 0},
    };
    for (const auto& c : cases) {
        stage(c.progress);
        auto stages = pool.getStageDataList(1);
        ASSERT_EQ(stages.size(), 3u);
        EXPECT_EQ(stages[0].isOpen, c.isOpen) << c.progress;
        EXPECT_EQ(stages[0].isClear, c.isClear) << c.progress;
        EXPECT_EQ(stages[0].isDestroy, c.isDestroy) << c.progress;
        EXPECT_EQ(stages[0].isSelected, c.isSelected) << c.progress;
        EXPECT_EQ(stages[0].countDown, c.countDown) << c.progress;
        // The picture is reached from the enemy at index 2: 50001 leads to agent 10001, whose
        // landmark 20001 has the icon "tower". Stage 60002 has the same enemy at indexes 0 and 1
        // but nothing at 2, so its picture is empty below.
        EXPECT_EQ(stages[0].assetID, "tower");
        EXPECT_EQ(stages[1].sdMapData->ID, 60002);  // the server hasn't told of it
        EXPECT_FALSE(stages[1].isOpen);
    }
    reply(R"({"battle": {"stage_list": {"stage": [{"id": 60002, "is_open": 1}]}}})");
    EXPECT_EQ(pool.getStageDataList(1)[1].assetID, "");  // nobody in the middle
    EXPECT_THAT(pool.getStageDataList(9), IsEmpty());
}

TEST_F(Stages, StandInAreas) {
    // The area follows from the battle's stage 60001 and its master row, before any stage list has
    // come.
    EXPECT_EQ(pool.getCurrentAreaId(), 1);
    EXPECT_EQ(pool.getAreaIdByStageId(60011), 2);
    EXPECT_EQ(pool.getAreaIdByStageId(0), 0);
    EXPECT_EQ(pool.getAreaStageCount(), -1);
    reply(
        R"({"battle": {"stage_list": {"area": [{"id": 1, "is_open": 1, "is_now": 1}], "stage": [{}, {}]}}})");
    // The count is of the entries the server sent, even empty ones, and not of the stages in the
    // master table. Before a list arrives it is -1.
    EXPECT_EQ(pool.getAreaStageCount(), 2);
    auto areas = pool.getAreaDataList();
    ASSERT_EQ(areas.size(), 2u);
    // Areas keep the order of the master table, where 2 stands before 1. Area 2 is missing from
    // the reply and so is neither open nor selected.
    EXPECT_EQ(areas[0].sdAreaData->ID, 2);
    EXPECT_FALSE(areas[0].isOpen || areas[0].isSelected);
    EXPECT_TRUE(areas[1].isOpen && areas[1].isSelected);
}

TEST_F(Stages, TellWhoAndWhatWaitsThere) {
    using Trend = StageQueries::RESIDENTS_TREND;
    // The largest of farming, industry and commerce decides, and a tie goes to the earlier one:
    // 50, 50, 10 is AGR and 10, 50, 50 is IND. A stage without a boss row and an unknown stage
    // both give NONE.
    std::pair<int, Trend> trends[] = {{60001, Trend::AGR},
                                      {60002, Trend::IND},
                                      {60003, Trend::COM},
                                      {60011, Trend::NONE},
                                      {1, Trend::NONE}};
    for (auto [id, trend] : trends) EXPECT_EQ(pool.getEnemyUnitResidentsTrend(id), trend) << id;
    // Enemy 50001 sums to 1 + 2 + 4 + 8 + 16 + 32 + 64 + 128 = 255 and stands there twice, which
    // makes 510; 50002 adds 4000000000. The total doesn't fit in 32 bits, so the sum must be made
    // in a wider type.
    EXPECT_EQ(pool.getEnemyUnitTotalPower(60001), 4000000510);
    EXPECT_EQ(pool.getEnemyUnitTotalPower(60011), 0);
    EXPECT_EQ(pool.getBattleEnemyTotalPower(50009), 0);

    auto drops = pool.getStageDropDataList(60001);
    ASSERT_EQ(drops.size(), 2u);
    EXPECT_EQ(drops[0].iconData.name, "飴");
    // Item 40002 has no master row but keeps its place in the list with its id.
    EXPECT_EQ(drops[1].iconData.ID, 40002);
    EXPECT_THAT(pool.getStageDropDataList(60009), IsEmpty());

    EXPECT_EQ(pool.getEnemyName(), "NONAME");
    reply(R"({"battle": {"start": {}}})");
    // A battle that has started without an enemy entry gives the same defaults as no battle at
    // all.
    EXPECT_EQ(pool.getEnemyName(), "NONAME");
    EXPECT_EQ(pool.getEnemyRank(), -1);
    reply(R"({"battle": {"start": {"enemy": {"name": "ネコ", "level": 7}}}})");
    EXPECT_EQ(pool.getEnemyName(), "ネコ");
    EXPECT_EQ(pool.getEnemyRank(), 7);
    EXPECT_EQ(pool.getSkillName(15001), "No Skill Data");
}

TEST_F(Stages, CountTenVictoriesAtMost) {
    EXPECT_EQ(pool.getBossChallengeProgress(), 0);
    stage(R"("boss_needs": 15, "normal_cleared": 10)");
    EXPECT_EQ(pool.getBossChallengeProgress(), 10);
    stage(R"("boss_needs": 15, "normal_cleared": 12)");
    // This has to be read before the progress: asking for the progress also caps the stored
    // victories at 10, so the countdown goes from 15 - 12 = 3 to 15 - 10 = 5.
    EXPECT_EQ(pool.getStageDataList(1)[0].countDown, 3);
    EXPECT_EQ(pool.getBossChallengeProgress(), 10);
    EXPECT_EQ(pool.getStageDataList(1)[0].countDown, 5);
    EXPECT_EQ(pool.getBossChallengeNeedCount(), 15);
}

TEST_F(Stages, ForeseeTheBoss) {
    EXPECT_EQ(pool.getBossChallengeTime(), 0);
    EXPECT_EQ(pool.GetEquipPer(), -1);
    EXPECT_EQ(pool.getNextStageId(), -1);
    // Wins an hour are battles times win rate in whole numbers, and the time is the missing
    // victories times 3600 over that. 10 battles at 50% are 5 wins, so 4 missing victories take 4
    // * 3600 / 5 = 2880. 3 at 50% is cut from 1.5 to 1, giving 14400, and 1 at 99% is cut to 0,
    // for which the answer is 0. It is also 0 once no victory is missing or the boss is beaten.
    struct {
        int anHour, winRate, cleared, bossCleared, seconds;
    } cases[] = {
        {10, 50, 6, 0, 2880}, {1, 99, 6, 0, 0},  {3, 50, 6, 0, 14400},
        {10, 50, 10, 0, 0},   {10, 50, 6, 1, 0}, {7, 100, 9, 0, 514},
    };
    for (const auto& c : cases) {
        stage(text(R"("boss_needs": 10, "normal_cleared": )", c.cleared, R"(, "boss_cleared": )",
                   c.bossCleared));
        reply(text(
            R"({"battle": {"estimate": {"stage_id": 60001, "item_get_rate": 20, "battle_count_min": )",
            c.anHour, R"(, "win_rate": )", c.winRate, "}}}"));
        EXPECT_EQ(pool.getBossChallengeTime(), c.seconds)
            << c.anHour << " " << c.winRate << " " << c.cleared;
    }
    EXPECT_EQ(pool.GetEquipPer(), 20);
    EXPECT_EQ(pool.getNextStageId(), 60001);
}

TEST_F(Stages, SellMoreChallenges) {
    // With two bought, the next one is the third, at 30. Three cost 30 + 40 + 50 = 120, with rows
    // matched by count since the table is out of order. A fourth would be the sixth purchase,
    // which has no row and adds nothing.
    std::pair<int, int> prices[] = {{-1, 0}, {0, 0}, {1, 30}, {3, 120}, {4, 120}};
    for (auto [count, price] : prices) {
        EXPECT_EQ(pool.getPriceByPurchaseChallengeRights(count), price) << count;
    }
    EXPECT_EQ(pool.getChallengeRightsPurchaseLimit(), 0);
    reply(R"({"pc": {"vip_level": 2}})");
    // VIP level 2 allows 4 purchases and 2 are used. After 5 purchases the difference is negative
    // and the limit is held at 0.
    EXPECT_EQ(pool.getChallengeRightsPurchaseLimit(), 2);
    reply(R"({"battles": [{"bossbattle_exec_count_for_money": 5}]})");
    EXPECT_EQ(pool.getChallengeRightsPurchaseLimit(), 0);
    reply(R"({"battles": []})");
    EXPECT_EQ(pool.getPriceByPurchaseChallengeRights(1), 0);

    EXPECT_EQ(pool.getBossChallengeTicketItemName(), "挑戦券");
    reply(R"({"items": [{"item_id": "40301", "num": 6}]})");
    EXPECT_EQ(pool.getHaveBossChallengeTicketsNum(), 6);
    // The battles list was emptied above, so there are no rights to report, and -1 sets that apart
    // from having used them up.
    EXPECT_EQ(pool.getBossChallengeFreeRightsNum(), -1);
    EXPECT_EQ(pool.getNextBossChallengePrice(), 0);
}

TEST_F(Stages, AllowManyChallengesAtOnceToVips) {
    // The lowest level with boss_shortcut is wanted, not the first one in the table, which is 5.
    EXPECT_EQ(pool.getVipLevelForAvailableBulkChallenge(), 3);
    EXPECT_FALSE(pool.isAvailableBulkChallenge());
    reply(R"({"pc": {"vip_level": 3}})");
    EXPECT_TRUE(pool.isAvailableBulkChallenge());
    master(R"({"vipflag": [{"viplevel": 0}]})");
    EXPECT_FALSE(pool.isAvailableBulkChallenge());
    // The new master data replaced all the tables, so the ticket item is gone as well.
    EXPECT_EQ(pool.getBossChallengeTicketItemId(), -1);
    EXPECT_EQ(pool.getHaveBossChallengeTicketsNum(), 0);
}

TEST_F(Stages, SumUpWhatHappenedMeanwhile) {
    EXPECT_EQ(pool.getLeftedResultWinLoseCount(), "0/0");
    EXPECT_THAT(pool.getLeftedResultGetItemAll(), IsEmpty());
    reply(
        R"({"battle": {"pass": {"is_passed": 9, "log": {"win_count": 7, "lose_count": 2, "item_count": [
        {"item_id": "20001", "num": 1}, {"item_id": "40001", "num": 2}, {"item_id": "20002", "num": 3},
        {"item_id": "20001", "num": 4}, {"item_id": "?", "num": 5}]}}}})");
    EXPECT_EQ(pool.getLeftedResultBattleCount(), 9);
    EXPECT_EQ(pool.getLeftedResultWinLoseCount(), "7/2");
    EXPECT_EQ(pool.getLeftedResultUseQuestName(), "駅前");
    std::vector<int> rare;
    // Only 20001 has rarity 3. Its two entries from one reply stay separate.
    for (const auto& item : pool.getLeftedResultGetItemRarity(3)) rare.push_back(item.num);
    EXPECT_THAT(rare, ElementsAre(1, 4));

    // What follows before she has read it is added.
    reply(R"({"battle": {"pass": {"is_passed": 0, "log": {"pass_time": 99}}}})");
    reply(R"({"battle": {"pass": {"is_passed": 3, "log": {"win_count": 1, "lose_count": 2,
        "pass_time": 3600, "battle_second_average": 80, "all_gold": 2147483647, "item_count": [
        {"item_id": "20002", "num": 1}, {"item_id": "20002", "num": 700, "is_change_coin": 1}]}}}})");
    reply(R"({"battle": {"pass": {"is_passed": 1, "log": {"all_gold": 1}}}})");
    // Passed battles add up as 9 + 3 + 1. The reply with is_passed 0 is ignored altogether; its 99
    // seconds would have turned the time below into one hour and one minute.
    EXPECT_EQ(pool.getLeftedResultBattleCount(), 13);
    EXPECT_EQ(pool.getLeftedResultWinLoseCount(), "8/4");
    EXPECT_EQ(pool.getLeftedResultLeftTime(), "1時間0分");
    // The average is weighted by battles: 80 seconds over 3 of the 13 battles is 240 / 13, cut to
    // 18.
    EXPECT_EQ(pool.getLeftedResultAverageTime(), "18秒");
    // One more gold on top of the 32-bit maximum stays at the maximum instead of wrapping round.
    EXPECT_EQ(pool.getLeftedResultGetMoney(), INT32_MAX);
    std::vector<int> numbers;
    for (const auto& item : pool.getLeftedResultGetItemAll()) numbers.push_back(item.num);
    // The later 20002 joins the earlier one, 3 + 1 = 4. The 700 has is_change_coin set and so
    // keeps an entry of its own, although the item is the same.
    EXPECT_THAT(numbers, ElementsAre(1, 2, 4, 4, 5, 700));

    reply(R"({"pc": {"uid": "1"}})");
    // The summary belongs to one player, so a different uid clears it.
    reply(R"({"pc": {"uid": "2"}})");
    EXPECT_EQ(pool.getLeftedResultBattleCount(), 0);
}

TEST_F(Stages, WaitForTheNextBattle) {
    reply(text(R"({"battles": [{"next_battle_time": )", now - 3, "}]}"));
    pool.deviceClock = [&] {
        return std::chrono::system_clock::from_time_t(now) + std::chrono::milliseconds(500);
    };
    // Counted from next_battle_time plus the interval: -3 + 5 - 0.5 = 1.5, so the half second of
    // the device clock must not be rounded away. With no battle the whole interval is returned.
    EXPECT_DOUBLE_EQ(pool.getWaitTimeUntilNextBattle(5), 1.5);
    reply(R"({"battles": []})");
    EXPECT_DOUBLE_EQ(pool.getWaitTimeUntilNextBattle(5), 5);
    EXPECT_LT(pool.GetEstimateFinishBattle(), pool.getNowTime());
}

TEST_F(Stages, CountDownToEvents) {
    // The start is at 20:00 daily. At exactly 20:00 the answer is the next day's start, 86400
    // seconds on, and not 0.
    std::pair<const char*, int> evenings[] = {{"2024-05-01 19:59:30", 30},
                                              {"2024-05-01 20:00:00", 86400},
                                              {"2024-05-01 23:00:00", 75600},
                                              {"2024-05-01 00:00:00", 72000}};
    for (auto [time, seconds] : evenings) {
        now = unixTime(time);
        EXPECT_EQ(pool.getWorldLiveNextStartTime(), seconds) << time;
    }
    master(text(R"({"raid_campaign": [{"begin_time": )", now, R"(}, {"begin_time": )", now + 18000,
                R"(}, {"begin_time": )", now + 7200, "}]}"));
    // The 18000 belongs to the second row, although the third begins sooner, at 7200. Once no
    // begin time lies ahead, the answer is 0.
    EXPECT_EQ(pool.getRaidBattleNextStartTime(), 18000);
    now += 18000;
    EXPECT_EQ(pool.getRaidBattleNextStartTime(), 0);
}

}  // namespace
