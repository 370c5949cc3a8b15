/*
 * Checks levelling and awakening: their limits, what they cost and whether the items held are
 * enough. The fixture builds a level table with even steps, so that each expected number can be
 * worked out by hand. The tests then move one agent and the player's items with aoi() and hold(),
 * and ask the pool again after each change.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"

using namespace game;
using testing::ElementsAre;

namespace {

// Level n takes 100 x (n - 1) experience; Aoi is in a team.
struct Growing : PoolFixture {
    Growing() {
        std::string levels;
        // Level 30 starts at 29 x 100 = 2900. The 7 in the second column of sumexp must not turn
        // up in any result.
        for (int level = 1; level <= 100; ++level) {
            levels += engine::text(levels.empty() ? "" : ",", R"({"level": )", level,
                                   R"(, "sumexp": [)", (level - 1) * 100, ", 7]}");
        }
        master(R"({"explevel": [)" + levels + R"(],
            "agent": [{"ID": 10001, "awaken_piece": 11001, "awaken_candy": 40009, "awaken": [{}, {}],
                       "awaken_piece_num": [10, 20, 30, 40, 50], "awaken_candy_num": [0, 1, 2],
                       "awaken_gold_num": [0, 1000, 2000, 3000, 4000], "skill_id": [15001, 15002], "skill_lv": [0, 3, 4]},
                      {"ID": 10002, "awaken_piece": 11002, "awaken_candy": 40009, "awaken_piece_num": [10, 20]}],
            "item": [{"ID": 40001, "usage": 1, "exp_agent": 30}, {"ID": 40002, "usage": 2, "exp_agent": 999},
                     {"ID": 40003, "usage": 1, "exp_agent": 100000}, {"ID": 40009}, {"ID": 11001}]})");
        reply(
            R"({"pc": {"level": 30, "coin_s": 1000}, "teams": [{"team_id": "1", "agent_ids": {"from1": ["a1", "a2"]}}]})");
        aoi(10, 900, 0);
    }
    // The key agents carries the whole list, so after this call Aoi is the only one held, even
    // though the team also names a2.
    void aoi(int level, int exp, int awaken) {
        reply(engine::text(R"({"agents": [{"agent_id": "a1", "data_id": 10001, "level": )", level,
                           R"(, "exp": )", exp, R"(, "awaken": )", awaken, "}]}"));
    }
    // A modified record touches only its own item, so amounts set by earlier calls stay in place.
    void hold(int itemId, int num) {
        reply(engine::text(R"({"items_modified": [{"item_id": ")", itemId, R"(", "num": )", num,
                           "}]}"));
    }
};

TEST_F(Growing, EndsAtThePlayersLevel) {
    EXPECT_EQ(pool.getVessamorLevelLimit(), 30);
    EXPECT_EQ(pool.getVessamorLimiteExp(), 2900);
    struct {
        int exp, capped, free;
    } cases[] = {{0, 1, 1},      {99, 1, 1},     {100, 2, 2},
                 {2900, 30, 30}, {3000, 30, 31}, {99999, 30, 100}};
    // With 3000 experience the table alone gives level 31, but the player's level 30 caps it. Past
    // the last row, at 9900, the level stays 100.
    for (auto [exp, capped, free] : cases) {
        EXPECT_EQ(pool.getVessamorLevel(exp, true), capped) << exp;
        EXPECT_EQ(pool.getVessamorLevel(exp, false), free) << exp;
    }
    auto after = pool.getVessamorIkuseiAfterStatusData(10001, 4000, 0);
    EXPECT_EQ(after.level, 30);
    // Only the level is capped. The experience stays at 4000, above the 2900 where level 30
    // starts.
    EXPECT_EQ(after.exp, 4000);
    EXPECT_TRUE(after.status);

    aoi(30, 2900, 0);
    EXPECT_TRUE(pool.isVessamorIkuseiLimit("a1"));
    EXPECT_FALSE(pool.isVessamorLevelMax("a1"));
    // The limit is the lower of the player's level and the end of the table, so 120 gives 100 and
    // Aoi at 30 may grow again.
    reply(R"({"pc": {"level": 120}})");
    EXPECT_EQ(pool.getVessamorLevelLimit(), 100);
    EXPECT_FALSE(pool.isVessamorIkuseiLimit("a1"));
    aoi(100, 9900, 0);
    EXPECT_TRUE(pool.isVessamorLevelMax("a1"));
}

TEST_F(Growing, TakesItemsForAWholeLevel) {
    EXPECT_FALSE(pool.isAvailableIkusei("a1"));
    hold(40002, 5);  // no training item
    hold(40001, 3);  // 90 of 100
    EXPECT_FALSE(pool.isAvailableIkusei("a1"));
    aoi(10, 909, 0);
    EXPECT_FALSE(pool.isAvailableIkusei("a1"));
    // Three items of 30 lift 910 to exactly 1000, where level 11 starts. With 909 they stop at
    // 999, one short.
    aoi(10, 910, 0);
    EXPECT_TRUE(pool.isAvailableIkusei("a1"));
    EXPECT_TRUE(pool.isHaveAvailableIkuseiVessamor());
    // 30000 x 100000 is 3,000,000,000, above the 2,147,483,647 that an int holds. A wrapped sum
    // would be negative and refuse the training.
    hold(40003, 30000);  // more than 32 bits of experience
    EXPECT_TRUE(pool.isAvailableIkusei("a1"));
    std::vector<int> items;
    for (const auto& item : pool.getIkuseiItemAll()) {
        items.insert(items.end(), {item.itemId, item.haveNum, item.addExp});
    }
    EXPECT_THAT(items, ElementsAre(40001, 3, 30, 40003, 30000, 100000));

    aoi(30, 2900, 0);  // the player's level
    EXPECT_FALSE(pool.isAvailableIkusei("a1"));
    aoi(10, 910, 0);
    // Aoi could still train with these items, but the search over all agents looks only at those
    // in a team.
    reply(R"({"teams": []})");
    EXPECT_FALSE(pool.isHaveAvailableIkuseiVessamor());
    EXPECT_FALSE(pool.isAvailableIkusei("a9"));
}

TEST_F(Growing, AwakensWithPiecesAndCandies) {
    // Pieces are counted from the very first one: awakening 0 needs 10 + 20 = 30 and awakening 3
    // needs all 150. Candies fill the gap one for one, so 25 + 5 is enough and 100 + 49 is not.
    // The gold is that of the next step, 1000 at index 1 and 4000 at index 4.
    struct {
        int awaken, pieces, candies;
        int64_t money;
        bool isPossible;
    } cases[] = {
        // The first 10 pieces have made her.
        {0, 30, 0, 1000, true},
        {0, 29, 0, 1000, false},
        {0, 25, 5, 1000, true},
        {0, 0, 30, 1000, true},
        {0, 30, 0, 999, false},
        {3, 150, 0, 4000, true},
        {3, 100, 49, 4000, false},
        // The last star is there.
        {4, 999, 999, 99999, false},
    };
    for (const auto& c : cases) {
        aoi(10, 900, c.awaken);
        hold(11001, c.pieces);
        hold(40009, c.candies);
        reply(engine::text(R"({"pc": {"coin_s": )", c.money, "}}"));
        EXPECT_EQ(pool.isAvailableAwake("a1"), c.isPossible) << c.awaken << " " << c.pieces;
        EXPECT_EQ(pool.isHaveAvailableAwakeVessamor(), c.isPossible);
    }
    // The last row left her at awakening 4, the highest index of the five piece numbers.
    EXPECT_TRUE(pool.isVessamorAwakeLimit("a1"));
    EXPECT_FALSE(pool.isAvailableAwake("a9"));
    // Her pieces are no item of this game.
    reply(R"({"agents": [{"agent_id": "a2", "data_id": 10002}]})");
    EXPECT_FALSE(pool.isAvailableAwake("a2"));
}

TEST_F(Growing, TellsWhatAnAwakeningTakes) {
    hold(11001, 12);
    hold(40009, 3);
    // These two give the cost of a single step, read at the index asked for, and not the running
    // total.
    auto pieces = pool.getKakuseiPieceData(10001, 4), candies = pool.getKakuseiItemData(10001, 2);
    EXPECT_THAT((std::array{pieces.itemId, pieces.haveNum, pieces.needNum}),
                ElementsAre(11001, 12, 50));
    EXPECT_THAT((std::array{candies.itemId, candies.haveNum, candies.needNum}),
                ElementsAre(40009, 3, 2));
    EXPECT_EQ(pool.getKakuseiItemData(10001, 3).needNum, 0);
    EXPECT_EQ(pool.getKakuseiPieceData(10002, 1).itemId, 0);
    EXPECT_EQ(pool.getNeedGoldForAwake(10001, 4), 4000);
    EXPECT_EQ(pool.getNeedGoldForAwake(10001, 5), 0);
    EXPECT_EQ(pool.getSkillIdByAwakeCount(10001, 0), 15001);
    EXPECT_EQ(pool.getSkillIdByAwakeCount(10001, 3), 15002);
    // The count must match an entry of skill_lv exactly. 1 is not listed, and the entry for 4 has
    // no partner in skill_id.
    EXPECT_EQ(pool.getSkillIdByAwakeCount(10001, 1), -1);
    EXPECT_EQ(pool.getSkillIdByAwakeCount(10001, 4), -1);  // named without a skill

    EXPECT_EQ(pool.GetAgentNextPieceNum(10001), 30);
    EXPECT_EQ(pool.GetAgentNextPieceNum(10002), 10);  // to get her at all
    aoi(10, 900, 3);
    EXPECT_EQ(pool.GetAgentNextPieceNum(10001), 150);
    EXPECT_EQ(pool.getAwakenVessamor(10001), 3);
    EXPECT_EQ(pool.getAwakenVessamor(10002), 0);
    EXPECT_EQ(pool.getVessamorAwakeLimit(10001), 4);
    // Of nobody.
    EXPECT_EQ(pool.GetAgentNextPieceNum(10999), -1);
    EXPECT_EQ(pool.getHeartPieceNumForMaterializee(10999), 0);
    EXPECT_EQ(pool.getVessamorAwakeLimit(10999), 0);
    EXPECT_EQ(pool.getSkillIdByAwakeCount(10999, 0), -1);
    // Aoi's awakening 3 lies beyond this list of two, and 20 + 2147483647 does not fit an int, so
    // the total stops at the largest value.
    master(R"({"agent": [{"ID": 10001, "awaken_piece_num": [20, 2147483647]}]})");
    EXPECT_EQ(pool.GetAgentNextPieceNum(10001), 2147483647);
}

}  // namespace
