#include "pool/PoolFixture.h"

using namespace game;

// What a server may send, however little sense it makes.
struct Extremes : PoolFixture {};

TEST_F(Extremes, OverflowNoSum) {
    TextManager::instance().SetTable("PLAYER_NEXTRANK_EXP_V,{0}\n");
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
    EXPECT_EQ(pool.getNeedMoneyForNextVipLevelUp(), 2147483647);
}
