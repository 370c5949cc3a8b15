/*
 * Checks how the pool turns raid replies and boss master data into filtered lists, displayed
 * health and rewards. The fixture loads a single boss, and raids() feeds a list reply that the
 * tests read back through the pool. Joining takes a second reply, raid/marshaling, which counts
 * only when the raid it names is already in the list.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"

using namespace game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct Raids : PoolFixture {
    Raids() {
        // Reward ids and counts pair up by index, and a pair is kept only when both halves are
        // present and nonzero. Attack keeps 5 x 1 and loses 0 x 3 and the unpaired 7; kill loses 8
        // x 0 and the unpaired 4 and keeps 9 x 2.
        master(R"({"raid_boss": [{"ID": 201, "name": "大行列", "level": 10, "chara_id": 10024,
            "attack_reward_itemid": [5, 0, 7], "attack_reward_num": [1, 3],
            "kill_reward_itemid": [8, 9], "kill_reward_num": [0, 2, 4]}]})");
    }
    void raids(const std::string& entries) {
        reply(R"({"info_all": {"info": [)" + entries + "]}}");
    }
};

TEST_F(Raids, AreListedByWhatTheyAskOfThePlayer) {
    EXPECT_THAT(pool.getRaidBossInfoListWithFilter(pool.RAIDTOP_TAB_INIT), IsEmpty());
    // A nonzero state outranks my_state: raid 3 is joined but has state 2, so it is listed as
    // finished, like raid 4 with state 1. The null entry is skipped.
    raids(
        R"({"raid": {"raid_id": "1", "state": 0}, "my_state": 1}, {"raid": {"raid_id": "2", "state": 0}}, null,
             {"raid": {"raid_id": "3", "state": 2}, "my_state": 1}, {"raid": {"raid_id": "4", "state": 1}})");
    auto listed = [&](RaidQueries::RAIDTOP_TAB tab) {
        std::string ids;
        for (const auto& boss : pool.getRaidBossInfoListWithFilter(tab)) ids += boss.bossID;
        return ids;
    };
    EXPECT_EQ(listed(pool.RAIDTOP_TAB_JOIN), "1");
    EXPECT_EQ(listed(pool.RAIDTOP_TAB_NOJOIN), "2");
    EXPECT_EQ(listed(pool.RAIDTOP_TAB_FINISHED), "34");
    EXPECT_EQ(listed(pool.RAIDTOP_TAB_INIT), "1234");
    auto one = pool.getRaidBossInfoListWithFilter(pool.RAIDTOP_TAB_INIT, "3");
    ASSERT_EQ(one.size(), 1u);
    EXPECT_EQ(one[0].bossID, "3");
    pool.setCurrentRaidInfo({pool.CurrentRaidInfo()[1]});
    EXPECT_EQ(listed(pool.RAIDTOP_TAB_INIT), "2");
}

TEST_F(Raids, ShowHowTheBossIs) {
    // Health is max_hp less damage, held at 0, so 1000 - 2000 shows 0, and a max_hp of 0 is shown
    // as 1. A boss is defeated at zero health or, as in the second row, through its state with 600
    // left.
    struct {
        const char* raid;
        int64_t hp, maxHp;
        bool isDefeated;
    } cases[] = {
        {R"("max_hp": 1000, "damage": 400)", 600, 1000, false},
        {R"("max_hp": 1000, "damage": 400, "state": 1)", 600, 1000, true},
        {R"("max_hp": 1000, "damage": 2000)", 0, 1000, true},
        {R"("max_hp": 0, "damage": 10)", 0, 1, true},
    };
    for (const auto& c : cases) {
        raids(text(R"({"raid": {"boss_id": "201", )", c.raid, "}}"));
        auto boss = pool.getRaidBossInfoListWithFilter(pool.RAIDTOP_TAB_INIT).at(0);
        EXPECT_EQ(boss.curerntHP, c.hp) << c.raid;
        EXPECT_EQ(boss.maxHP, c.maxHp) << c.raid;
        EXPECT_EQ(pool.isRaidBossDefeated(boss), c.isDefeated) << c.raid;
        EXPECT_EQ(boss.name, "大行列");
        EXPECT_EQ(boss.CharaId, 10024);
    }
    // Boss 209 has no master row, so its name and level fall back to placeholders.
    raids(text(R"({"raid": {"boss_id": "209", "end_time": )", now, "}}"));
    auto unknown = pool.getRaidBossInfoListWithFilter(pool.RAIDTOP_TAB_INIT).at(0);
    EXPECT_EQ(unknown.name, "-");
    EXPECT_EQ(unknown.level, 1);
    EXPECT_EQ(unknown.TimeEnd, pool.getNowUnixTick());
}

TEST_F(Raids, AreJoined) {
    EXPECT_EQ(pool.getRaidBossID(), "null");
    EXPECT_THAT(pool.GetListRewardInMarshaling(), IsEmpty());
    raids(
        R"({"raid": {"raid_id": "1"}}, {"raid": {"raid_id": "2", "boss_id": "201"}, "battle_count": 3})");
    // Raid 3 is not in the list, so the id stays the text "null".
    reply(R"({"marshaling": {"raid": {"raid_id": "3"}}})", "raid/marshaling");
    EXPECT_EQ(pool.getRaidBossID(), "null");
    reply(R"({"marshaling": {"raid": {"raid_id": "2", "boss_id": "201"}, "raid_reward": {
        "discovers": [{"item_id": 1, "item_count": 0}, {"item_id": 2, "item_count": 3}],
        "rankings": [{"item_id": 4, "item_count": 5, "rank_range_min": 6, "rank_range_max": 7}, {"item_count": 8}]}}})",
          "raid/marshaling");
    EXPECT_EQ(pool.getRaidBossID(), "2");
    // The 3 comes from the list entry, since the marshaling reply carries no battle_count.
    EXPECT_EQ(pool.getRaidBossInfoForSyutugekiReady()->BattleCount, 3);
    using Type = RaidQueries::RaidRewardType;
    using Reward = RaidQueries::RaidReward;
    // Discovery item 1 has a count of 0 and the second ranking has no item_id, so both are
    // dropped.
    EXPECT_THAT(pool.GetListRewardInMarshaling(),
                ElementsAre(Reward{Type::Attack, 5, 1}, Reward{Type::Defeat, 9, 2},
                            Reward{Type::Discovery, 2, 3}, Reward{Type::Ranking, 4, 5, 6, 7}));
}

}  // namespace
