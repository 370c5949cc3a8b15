/*
 * Feeds the pool numbers at the edges of int and checks that sums, orderings and strength values
 * neither wrap around nor lose their sign.
 */
#include "pool/PoolFixture.h"

using namespace game;

// What a server may send, however little sense it makes.
struct Extremes : PoolFixture {};

TEST_F(Extremes, OverflowNoSum) {
    TextManager::instance().SetTable("PLAYER_NEXTRANK_EXP_V,{0}\n");
    // One above 2147483647 would wrap to -2147483648, so rows with that very level wait here to be
    // found by mistake. The lowest priority is the one whose sign cannot be flipped.
    master(
        R"({"vipflag": [{"viplevel": -2147483648, "vipexp": 5}, {"viplevel": 1, "vipexp": 2147483647}],
               "explevel": [{"level": -2147483648, "sumexp": [7]}],
               "campaigndata": [{"ID": 1, "priority": -2147483648, "viplv_min": -1, "end": 2147483647},
                                {"ID": 2, "priority": 1, "viplv_min": -1, "end": 2147483647}]})");
    reply(R"({"pc": {"level": 2147483647, "vip_level": 2147483647}})");
    EXPECT_EQ(pool.getNeedMoneyForNextVipLevelUp(), 0);
    EXPECT_EQ(pool.getPlayerExp_string(), "-");
    EXPECT_EQ(pool.getRotationBannerList().at(0).iD, "2");
    reply(R"({"pc": {"vip_level": 0, "vip_exp": -9}})");
    // 2147483647 - (-9) does not fit an int, so the answer stops at the largest value.
    EXPECT_EQ(pool.getNeedMoneyForNextVipLevelUp(), 2147483647);
}

TEST_F(Extremes, LeaveStrengthANumber) {
    // Far beyond the growth curve's end, and on a curve that has none.
    master(R"({"agent": [
        {"ID": 10001, "grow_factor": 9, "awaken": [{"pmax_farm": 900, "pmax_indu": 900}]},
        {"ID": 10002, "grow_factor": -1, "awaken": [{"pmax_farm": 900}]}]})");
    reply(R"({"agents": [{"agent_id": "a", "data_id": 10001, "level": 2147483647},
                         {"agent_id": "b", "data_id": 10002, "level": 1}]})");
    for (const char* id : {"a", "b"}) {
        auto status = pool.getVessamorTotalStatus(id).value();
        EXPECT_GT(status.farm, 900) << id;
        EXPECT_EQ(status.gdp, 0) << id;
        EXPECT_GT(status.totalPower, 0) << id;
        // Both agents add to the total, so it must exceed either one alone.
        EXPECT_GT(pool.getTotalPower(), status.totalPower) << id;
    }
}
