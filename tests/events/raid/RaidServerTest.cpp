// The sample world's rules for raids.
#include "events/raid/RaidWorld.h"
#include "records/replies/BattleRecords.h"

using namespace game;
using namespace std::chrono_literals;

namespace {

struct RaidServer : RaidWorld {
    Reply live(const std::string& method, RpcArguments arguments) {
        return result(Network::callBattleTransfar(method, arguments));
    }
    // The boss that a won live of the first stage finds with that throw, or 0.
    int find(int luck) {
        server->order("raid", luck);
        live("battle/start", {"60101", "0", "0"});
        lockstep.skip(2min);
        Reply end = live("battle/end", {"60101"});
        return end->marshaling ? toNumber(end->marshaling->raid->boss_id) : 0;
    }
    bool sortie(const std::string& raid) {
        return isDone(Network::callRaidBattleStart, raid) &&
               isDone(Network::callRaidBattleEnd, raid);
    }
};

TEST_F(RaidServer, ASortieIsUsedUpAndPaidOnce) {
    auto before = raidOf(203);
    int64_t gold = pool.getGameMoney();
    EXPECT_FALSE(isDone(Network::callRaidBattleEnd, before.bossID));
    ASSERT_TRUE(sortie(before.bossID));
    auto after = raidOf(203);
    EXPECT_LT(after.curerntHP, before.curerntHP);
    EXPECT_TRUE(isDone(Network::callRaidBattleEnd, before.bossID));
    EXPECT_EQ(raidOf(203).curerntHP, after.curerntHP);
    EXPECT_EQ(pool.getGameMoney(), gold + 5000);

    // The next start settles one whose end was lost; the last ends after the raid has.
    ASSERT_TRUE(isDone(Network::callRaidBattleStart, before.bossID));
    ASSERT_TRUE(isDone(Network::callRaidBattleStart, before.bossID));
    EXPECT_EQ(pool.getGameMoney(), gold + 10000);
    EXPECT_FALSE(isDone(Network::callRaidBattleStart, before.bossID)) << "a fourth";
    after = raidOf(203);
    server->shiftClock(3h);
    EXPECT_TRUE(isDone(Network::callRaidBattleEnd, before.bossID));
    EXPECT_EQ(pool.getGameMoney(), gold + 15000);
    EXPECT_LT(raidOf(203).curerntHP, after.curerntHP);
    EXPECT_FALSE(isDone(Network::callRaidBattleStart, raidOf(202).bossID)) << "a beaten boss";
}

TEST_F(RaidServer, HelpComesOnlyWhenItsFinderMayAsk) {
    auto hers = raidOf(203);
    EXPECT_FALSE(isDone(Network::callRaidAssist, 0));
    EXPECT_FALSE(isDone(Network::callRaidAssist, hers.bossID, 3));
    EXPECT_FALSE(isDone(Network::callRaidAssist, raidOf(201).bossID, 2)) << "another's";
    EXPECT_FALSE(isDone(Network::callRaidAssist, raidOf(202).bossID, 2)) << "over";
    server->shiftClock(20min);
    EXPECT_EQ(raidOf(203).curerntHP, hers.maxHP);

    ASSERT_TRUE(isDone(Network::callRaidAssist, hers.bossID, 1));
    server->shiftClock(29min);
    EXPECT_FALSE(isDone(Network::callRaidAssist, hers.bossID, 2));
    server->shiftClock(30min);
    EXPECT_TRUE(isDone(Network::callRaidAssist, hers.bossID, 2));
    EXPECT_LT(raidOf(203).curerntHP, hers.maxHP);
    EXPECT_EQ(raidOf(203).shareAreaType, 2);
}

TEST_F(RaidServer, RewardsGoToWhoHasEarnedThem) {
    EXPECT_FALSE(isDone(Network::callRaidBossGetReward, raidOf(212).bossID)) << "it still runs";
    // Boss, hours later, medals and tickets: found, beaten and second; first in vain; only found.
    for (auto [boss, hours, medals, tickets] :
         {std::tuple(202, 0, 10 + 20 + 10, 1 + 2 + 1), {211, 0, 10, 3 + 2 + 1}, {203, 3, 20, 0}}) {
        SCOPED_TRACE(boss);
        server->shiftClock(std::chrono::hours(hours));
        std::string raid = raidOf(boss).bossID;
        medals += pool.getItemHaveNum(kMedal);
        tickets += pool.getItemHaveNum(kTicket);
        EXPECT_TRUE(isDone(Network::callRaidBossGetReward, raid));
        EXPECT_FALSE(isDone(Network::callRaidBossGetReward, raid));
        EXPECT_EQ(pool.getItemHaveNum(kMedal), medals);
        EXPECT_EQ(pool.getItemHaveNum(kTicket), tickets);
        EXPECT_EQ(raidOf(boss).bossID, "");
    }
    EXPECT_EQ(raidOf(201).bossID, "") << "it has ended without her";
}

TEST_F(RaidServer, FindsOneBossAtATimeAndThenTheNext) {
    become("growing");
    EXPECT_EQ(find(20), 0);
    int boss = find(19);
    ASSERT_THAT(boss, testing::AnyOf(201, 211));
    EXPECT_EQ(find(0), 0);
    std::string raid = raidOf(boss).bossID;
    EXPECT_FALSE(isDone(Network::callRaidAssist, raid, 1)) << "she has no guild";
    EXPECT_TRUE(isDone(Network::callRaidAssist, raid, 2));
    server->shiftClock(110min);
    while (raidOf(boss).curerntHP > 0) ASSERT_TRUE(sortie(raid));
    EXPECT_TRUE(isDone(Network::callRaidBossGetReward, raid));
    EXPECT_EQ(find(0), boss + 1);

    // A call for one who has gone keeps her from no other: no client would know why.
    raid = raidOf(boss + 1).bossID;
    server->shiftClock(225min);
    EXPECT_TRUE(isDone(Network::callRaidAssist, raid, 2));
    server->shiftClock(231min);
    EXPECT_TRUE(isDone(Network::callRaidBossGetReward, raid));
    raid = raidOf(find(0)).bossID;
    EXPECT_TRUE(isDone(Network::callRaidAssist, raid, 2));

    server->shiftClock(11 * 24h);
    EXPECT_EQ(find(0), 0) << "the campaign is over";
}

}  // namespace
