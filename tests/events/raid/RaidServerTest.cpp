// The sample world's rules for raids.
#include "events/raid/RaidWorld.h"
#include "records/replies/BattleRecords.h"
#include "records/replies/RewardRecords.h"
#include "server/core/Player.h"
#include "server/Methods.h"

using namespace game;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::Pair;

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
    // How many of each item wait in her box, those with these words.
    std::map<int, int> presents(const std::string& words = "ゲリラライブ") {
        EXPECT_TRUE(isDone(Network::callPresentGetList));
        std::map<int, int> waiting;
        // The map is in order of item ids, so the expectations below name tickets, 40301, before
        // medals, 40901.
        for (const auto& present : pool.getPresentBox_PresentListALL()) {
            if (present->message.starts_with(words))
                waiting[present->itemrec.item_id] += present->itemrec.num;
        }
        return waiting;
    }
    int progress(int mission) {
        EXPECT_TRUE(isDone(Network::callGetMissionList));
        for (const auto& one : pool.pooled(&data::responsebody::mission_progress))
            if (one->data_id == mission) return one->cur;
        // Not listed at all, as opposed to 0 for a mission that is listed without progress.
        return -1;
    }
};

TEST_F(RaidServer, ASortieIsUsedUpAndPaidOnce) {
    auto before = raidOf(203);
    int64_t gold = pool.getGameMoney();
    EXPECT_FALSE(isDone(Network::callRaidBattleEnd, before.bossID));
    ASSERT_TRUE(sortie(before.bossID));
    auto after = raidOf(203);
    EXPECT_LT(after.curerntHP, before.curerntHP);
    // An end that is sent again is accepted, so that a client which lost the first reply can go
    // on, but it takes no HP and pays nothing more: the gold stays at +5000.
    EXPECT_TRUE(isDone(Network::callRaidBattleEnd, before.bossID));
    EXPECT_EQ(raidOf(203).curerntHP, after.curerntHP);
    EXPECT_EQ(pool.getGameMoney(), gold + 5000);

    // The next start settles one whose end was lost; the last ends after the raid has.
    ASSERT_TRUE(isDone(Network::callRaidBattleStart, before.bossID));
    ASSERT_TRUE(isDone(Network::callRaidBattleStart, before.bossID));
    // Three starts so far: the first sortie was ended, the second is settled by the third start,
    // and the third is still open. That makes 2 × 5000.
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
    // Twenty minutes without a helper leave the boss at full HP, so none of the refused calls has
    // had an effect.
    server->shiftClock(20min);
    EXPECT_EQ(raidOf(203).curerntHP, hers.maxHP);

    ASSERT_TRUE(isDone(Network::callRaidAssist, hers.bossID, 1));
    // The clock is shifted from its starting point and not from the last shift: the call came at
    // 20 minutes, so 29 is one too early and 30 is just right.
    server->shiftClock(29min);
    EXPECT_FALSE(isDone(Network::callRaidAssist, hers.bossID, 2));
    server->shiftClock(30min);
    EXPECT_TRUE(isDone(Network::callRaidAssist, hers.bossID, 2));
    EXPECT_LT(raidOf(203).curerntHP, hers.maxHP);
    EXPECT_EQ(raidOf(203).shareAreaType, 2);
    server->shiftClock(40min);
    EXPECT_TRUE(isDone(Network::callRaidAssist, hers.bossID, 1));
    EXPECT_EQ(raidOf(203).shareAreaType, 2) << "the others lose it";
}

TEST_F(RaidServer, RewardsGoToWhoHasEarnedThem) {
    EXPECT_FALSE(isDone(Network::callRaidBossGetReward, raidOf(212).bossID)) << "it still runs";
    // Boss, hours later, medals and tickets: found, beaten and second; first in vain; only found.
    for (auto [boss, hours, medals, tickets] :
         {std::tuple(202, 0, 10 + 20 + 10, 1 + 2 + 1), {211, 0, 10, 3 + 2 + 1}, {203, 3, 20, 0}}) {
        SCOPED_TRACE(boss);
        server->shiftClock(std::chrono::hours(hours));
        std::string raid = raidOf(boss).bossID;
        // Turns what the raid pays into the total expected afterwards. The bindings are copies, so
        // the table isn't changed. For 202 that is 40 more medals and 4 more tickets.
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
    // A throw finds a boss below 20 and not from there on. As long as that raid is there, even the
    // lowest throw finds no other.
    EXPECT_EQ(find(20), 0);
    int boss = find(19);
    ASSERT_THAT(boss, testing::AnyOf(201, 211));
    EXPECT_EQ(find(0), 0);
    std::string raid = raidOf(boss).bossID;
    EXPECT_FALSE(isDone(Network::callRaidAssist, raid, 1)) << "she has no guild";
    EXPECT_TRUE(isDone(Network::callRaidAssist, raid, 2));
    // Near the end of the raid's two hours, when helpers have worn the boss down. The loop can't
    // run for ever, since the ASSERT leaves the test as soon as a sortie is refused.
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
    // The last call was at 225 minutes, so fewer than ten have passed when the next raid calls. It
    // is heard all the same, as the wait ended with the raid it belonged to.
    raid = raidOf(find(0)).bossID;
    EXPECT_TRUE(isDone(Network::callRaidAssist, raid, 2));

    server->shiftClock(11 * 24h);
    EXPECT_EQ(find(0), 0) << "the campaign is over";
}

TEST_F(RaidServer, ARaidEndsWithItsCampaignAndPaysWhatWaitsOnce) {
    constexpr int64_t kLastHour = 1747058400;  // May the 12th, 23:00
    server->setClock(kLastHour);
    become("raids");
    auto hers = raidOf(203);
    const int64_t end = pool.getPoolResult().info_all->event_end_time;
    // With an hour of the campaign left, a raid that could run for two ends together with it. The
    // reply has the end in seconds and the pool's record has it in ticks.
    EXPECT_EQ(hers.TimeEnd, end * kTicksOfASecond);
    EXPECT_THAT(presents(), testing::IsEmpty());
    server->setClock(end - 5);
    // Started five seconds before the end and left open, which holds back the rewards of this raid
    // but not those of the others.
    ASSERT_TRUE(isDone(Network::callRaidBattleStart, hers.bossID));
    int64_t gold = pool.getGameMoney();

    // Found, beaten and second; first in vain; one of many.
    server->setClock(end + 1);
    EXPECT_THAT(presents(), ElementsAre(Pair(kTicket, 4 + 6 + 0), Pair(kMedal, 40 + 10 + 10)));
    EXPECT_EQ(pool.getGameMoney(), gold) << "she still watches her sortie";
    // After ten minutes the open sortie no longer holds this raid back: its 6 tickets and 30
    // medals join the 10 and 60 above.
    server->setClock(end + 10 * 60);
    // Found, and now the first there.
    const auto owed = ElementsAre(Pair(kTicket, 10 + 6), Pair(kMedal, 60 + 30));
    EXPECT_THAT(presents(), owed);
    EXPECT_FALSE(isDone(Network::callRaidBossGetReward, hers.bossID));
    EXPECT_TRUE(isDone(Network::callRaidBattleEnd, hers.bossID)) << "its end comes late";
    EXPECT_EQ(pool.getGameMoney(), gold + 5000);

    stopServer();
    startServer();
    // Shortly after the end, four days back and four days on: the box holds the same after each
    // login, so neither the restart nor a clock that goes back makes the server pay again.
    for (int64_t later : {int64_t{10}, -4 * 24 * 3600l, 4 * 24 * 3600l}) {
        server->setClock(end + later);
        logIn();
        EXPECT_THAT(presents(), owed);
    }
}

TEST_F(RaidServer, ARaidThatLiesAheadOfTheClockBeginsAnew) {
    become("growing");
    server->shiftClock(24h);
    int boss = find(0);
    EXPECT_TRUE(isDone(Network::callRaidAssist, raidOf(boss).bossID, 2));

    // The clock is back where it was, so the raid was found a day ahead of it. It begins anew with
    // two hours from now, and the earlier call for help, which lies a day ahead as well, doesn't
    // keep her from calling again.
    server->shiftClock(0s);
    auto raid = raidOf(boss);
    EXPECT_EQ(raid.TimeEnd, (pool.getNowUnixTime() + 2 * 60 * 60) * kTicksOfASecond);
    EXPECT_TRUE(isDone(Network::callRaidAssist, raid.bossID, 2));
    server->shiftClock(30min);
    EXPECT_LT(raidOf(boss).curerntHP, raid.maxHP);

    server->shiftClock(-4 * 24h);
    EXPECT_EQ(raidOf(boss).bossID, "") << "a day without raids";
    EXPECT_THAT(presents(), ElementsAre(Pair(kMedal, boss == 201 ? 5 : 8)));
}

TEST_F(RaidServer, ARaidWhoseBossIsGoneStopsNobody) {
    // Takes effect after the next call has been answered: the first list below still has boss 203,
    // and from then on the record names 999, a boss that no list shows.
    server->addToNext([](world::Call& call) {
        for (auto& raid : call.player.own().at("raid_book").at("raids").as_array())
            if (raid.at("boss") == 203) raid.at("boss") = 999;
    });
    ASSERT_NE(raidOf(203).bossID, "");
    EXPECT_EQ(raidOf(203).bossID + raidOf(999).bossID, "");
    EXPECT_NE(raidOf(212).bossID, "");
    logIn();
}

TEST_F(RaidServer, MissionsCountEveryWinAndBeginAnewWithACampaign) {
    constexpr int kSorties = 3001, kWins = 3002;
    EXPECT_EQ(progress(kWins), 1) << "with her guild";
    std::string raid = raidOf(203).bossID;
    for (int i = 1; i <= 3; ++i) ASSERT_TRUE(sortie(raid));
    EXPECT_EQ(progress(kSorties), 3);
    // Offsets from the start, not steps: between two campaigns the count of sorties is kept, in
    // the next one it is at 0, and a jump back to the first begins anew too.
    for (auto later : {5 * 24h, 7 * 24h, 0 * 24h, 7 * 24h}) {
        server->shiftClock(later);
        EXPECT_EQ(progress(kSorties), later == 5 * 24h ? 3 : 0);
        EXPECT_EQ(pool.isRaidOpen(), later != 5 * 24h) << "or they would be listed without it";
        EXPECT_EQ(progress(kWins), later == 5 * 24h ? 2 : 0) << "others have gone on without her";
        if (later == 5 * 24h) continue;
        EXPECT_THAT(presents("ミッション"), ElementsAre(Pair(kMedal, 10)));
    }

    server->shiftClock(5 * 24h);
    become("rewards");  // whose record tells of no campaign yet
    server->shiftClock(7 * 24h);
    EXPECT_THAT(presents("ミッション"), testing::Contains(Pair(kMedal, 10)));
}

}  // namespace
