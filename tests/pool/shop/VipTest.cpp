/*
 * Checks what the pool works out from a player's purchases: the experience missing for the next
 * VIP level, the amount bought today, the days in a row, the rewards these earn and the marker on
 * the charge button. bought() writes a number and its time into the player's flags. The pool
 * compares that time with the fixture's `now`, which starts on 2024-05-01, by calendar day and not
 * by hours passed.
 */
#include "engine/core/Log.h"
#include "pool/PoolFixture.h"
#include "records/master/MasterData.h"

using namespace game;

namespace {

struct Vip : PoolFixture {
    Vip() {
        master(R"({"vipflag": [{"viplevel": 1, "vipexp": 100}, {"viplevel": 2, "vipexp": 500}],
                   "viptext": [{"viplevel": 2, "feature_massage": "枠が増えます"}],
                   "bonus_chargedays": [{"ID": 1, "days": 3, "reward": [{"item_id": 40001, "item_num": 5}]}, {"ID": 2, "days": 7}],
                   "bonus_daychargenums": [{"ID": 3, "prznum": 100}]})");
    }
    // How much was bought then, or on how many days up to then.
    void bought(const char* what, int n, const std::string& when) {
        reply(engine::text(R"({"pc": {"flags": {")", what, R"(": {"n": )", n, R"(, "t": )",
                           unixTime(when), "}}}}"));
    }
    std::vector<bool> achieved(VipQueries::CHARGE_PRIVILEGE_TYPE type) {
        std::vector<bool> list;
        for (const auto& reward : pool.getChargePrivilegeRewardDataList(type)) {
            list.push_back(reward.mStatus);
        }
        return list;
    }
};

using Type = VipQueries::CHARGE_PRIVILEGE_TYPE;
using testing::ElementsAre;

TEST_F(Vip, NeedsExperienceForTheNextLevel) {
    struct {
        // vipexp is a total, so the need is the next level's total less what the player has: 500 -
        // 150 = 350. With 600 it is 0 rather than -100, and at level 2 it is 0 because no further
        // row exists.
        int level, exp, needed;
    } cases[] = {{0, 0, 100}, {1, 150, 350}, {1, 600, 0}, {2, 500, 0}};
    for (const auto& c : cases) {
        reply(engine::text(R"({"pc": {"vip_level": )", c.level, R"(, "vip_exp": )", c.exp, "}}"));
        EXPECT_EQ(pool.getNeedMoneyForNextVipLevelUp(), c.needed) << c.level;
    }
    EXPECT_EQ(pool.getVipFeatureMessage(2), "枠が増えます");
    EXPECT_EQ(pool.getVipFeatureMessage(3), "");
}

TEST_F(Vip, CountsWhatWasBoughtToday) {
    EXPECT_EQ(pool.getTodayPurchasedPrismNum(), 0);
    // One second before or after the day, the 100 count as nothing. The ALLDAY reward asks for a
    // prznum of 100, so reaching it exactly is enough.
    std::pair<const char*, int> cases[] = {{"2024-04-30 23:59:59", 0},
                                           {"2024-05-01 00:00:00", 100},
                                           {"2024-05-01 23:59:59", 100},
                                           {"2024-05-02 00:00:00", 0}};
    for (auto [when, counted] : cases) {
        bought("chargenum", 100, when);
        EXPECT_EQ(pool.getTodayPurchasedPrismNum(), counted) << when;
        EXPECT_THAT(achieved(Type::ALLDAY), ElementsAre(counted > 0)) << when;
    }
}

TEST_F(Vip, CountsDaysInARow) {
    // Three days that ended yesterday still hold, since today's purchase may yet come. They earn
    // the reward for 3 days but not the one for 7.
    bought("chargedays", 3, "2024-04-30 10:00:00");
    EXPECT_EQ(pool.getContinuityChargeDays(), 3);
    EXPECT_THAT(achieved(Type::EVERYDAY), ElementsAre(true, false));
    EXPECT_EQ(pool.getChargePrivilegeRewardDataList(Type::EVERYDAY)[0].mNum, 5);
    // The row for 7 days has no reward, which gives item id 0 and not a missing entry.
    EXPECT_EQ(pool.getChargePrivilegeRewardDataList(Type::EVERYDAY)[1].mItemId, 0);
    // Now yesterday is May 1, a day without a purchase, and the row of days is broken.
    now = unixTime("2024-05-02 00:00:00");
    EXPECT_EQ(pool.getContinuityChargeDays(), 0);
}

TEST_F(Vip, AreInvitedToBuyOnceADay) {
    auto see = [](int64_t when) {
        SettingSaveData::SaveShopScreenWatchTime(SettingSaveData::SAVE_KEY_CHARGE_WATCHTIME,
                                                 static_cast<int>(when));
    };
    EXPECT_TRUE(pool.isMarkerChargeButton());
    see(unixTime("2024-05-01 00:00:00"));
    EXPECT_FALSE(pool.isMarkerChargeButton());
    see(unixTime("2024-04-30 23:59:59"));
    EXPECT_TRUE(pool.isMarkerChargeButton());
    // The screen was last seen yesterday, so the marker would show; a purchase today is enough to
    // hide it.
    bought("chargenum", 1, "2024-05-01 08:00:00");
    EXPECT_FALSE(pool.isMarkerChargeButton());
}

}  // namespace
