// What bosses and bullet lives cost, and the ready-made players who stand before them.
#include <gmock/gmock.h>

#include "server/battles/Journey.h"
#include "server/battles/Rows.h"
#include "server/core/Calendar.h"
#include "world/battles/Quester.h"

using namespace game::data;
using testing::ElementsAre;
using world::numberAt;
namespace json = boost::json;

namespace {

constexpr int kHere = 60301, kBeaten = 60101, kHour = 60 * 60;
constexpr int kPrism = world::Player::kPrism, kBossTicket = 40801, kBulletTicket = 40201;
constexpr const char *kStart = "battle/start", *kAdd = "battle/add_bossbattle",
                     *kPass = "battle/pass";

struct Allowance : Quester {
    // The day's counts that come with a reply, which its battle record must agree with.
    result_battle_daily daily(const char* method = "battle/stage_list",
                              const std::vector<int>& numbers = {0}) {
        auto counts = call(method, numbers).daily;
        if (!counts) throw std::runtime_error("the reply lacks the day's counts");
        const json::object& sent = result.at("battle").at("daily").as_object();
        for (const auto& [key, value] : result.at("battles_modified").at(0).as_object()) {
            if (sent.contains(key)) EXPECT_EQ(value, sent.at(key)) << key;
        }
        // Named differently on the two sides, so the loop over equal keys doesn't pair them.
        EXPECT_EQ(record().bossbattle_left_num, counts->bossbattle_left_num_for_free);
        return *counts;
    }
    // The prisms that a call takes. A boss beaten before gives none.
    int costOf(const char* method, const std::vector<int>& numbers) {
        std::int64_t before = player.count(kPrism);
        daily(method, numbers);
        return static_cast<int>(before - player.count(kPrism));
    }
    // Flag 1 takes a right, or prisms once none is left; flag 2 takes a ticket. The end call
    // matters: a boss left open would be started again for nothing, as PaysForAnOpenBossOnce
    // shows.
    int challenge(int flag = 1) {
        int cost = costOf(kStart, {kBeaten, flag, 0});
        end(kBeaten);
        return cost;
    }
    int rights() { return daily().bossbattle_left_num; }
};

TEST_F(Allowance, PaysBossesWithRightsThenWithPrisms) {
    become("nearly_full");  // VIP 1: two may be bought
    EXPECT_EQ(daily(kAdd, {0, kBossTicket, 2}).bossbattle_left_num, 5);
    EXPECT_EQ(challenge(2), 0);
    // Two tickets went for rights and one for the challenge, which left the five rights alone.
    EXPECT_EQ(std::pair(rights(), player.count(kBossTicket)), (std::pair<int, std::int64_t>(5, 2)));
    for (int left : {4, 3, 2, 1}) {
        EXPECT_EQ(challenge(), 0);
        EXPECT_EQ(rights(), left);
    }

    // Twelve hours from noon less a second is still the same day. The next second brings three new
    // rights, on top of the one left over: 1 + 3 = 4.
    now += 12 * kHour - 1;  // it was noon
    EXPECT_EQ(rights(), 1);
    now += 1;
    EXPECT_EQ(rights(), 4);
    // Four rights first, then the two paid challenges that VIP 1 allows, at 20 prisms each. After
    // that prisms are refused, but a ticket still opens a boss.
    for (int cost : {0, 0, 0, 0, 20, 20}) EXPECT_EQ(challenge(), cost);
    EXPECT_EQ(daily().bossbattle_left_num_for_money, 0);
    EXPECT_EQ(refusalOf(kStart, {kBeaten, 1, 0}), 30003);
    EXPECT_EQ(challenge(2), 0);

    now += world::Calendar::kDay;
    result_battle_daily anew = daily();
    EXPECT_THAT((std::array{anew.bossbattle_left_num, anew.bossbattle_left_num_for_money,
                            anew.next_bossbattle_money}),
                ElementsAre(3, 2, 20));
}

// Rights bought with prisms and challenges paid at once climb the same price ladder, 20, 20, 40,
// 40, 60, 60: the first challenge costs 20, two rights 20 + 40, the next challenge 40, two more
// rights 60 + 60. With four used, three more are refused and two are granted, so six is this
// player's limit for the day.
TEST_F(Allowance, IsSharedByBoughtRightsAndPaidChallenges) {
    become("no_rights");
    EXPECT_EQ(challenge(), 20);
    EXPECT_EQ(costOf(kAdd, {1, 60, 2}), 60);
    for (int cost : {0, 0}) EXPECT_EQ(challenge(), cost);
    EXPECT_EQ(daily().next_bossbattle_money, 40);
    EXPECT_EQ(challenge(), 40);
    EXPECT_EQ(refusalOf(kAdd, {1, 200, 3}), 30009);
    EXPECT_EQ(costOf(kAdd, {1, 120, 2}), 120);
}

TEST_F(Allowance, PaysForAnOpenBossOnce) {
    become("no_rights");
    battle_result first = start(kHere, 1);
    for (int wait : {1, kHour}) {
        now += wait;
        EXPECT_EQ(costOf(kStart, {kHere, 1, 0}), 0);
    }
    // The fight and its reward stay as first drawn, so starting over can't change the luck; the
    // battle's time begins anew, while last_bossbattle_time keeps to the first start.
    battle_result again = start(kHere, 1);
    EXPECT_TRUE(again.process == first.process && again.reward == first.reward);
    EXPECT_EQ(again.start_time, now);
    EXPECT_EQ(record().next_battle_time, now + again.battle_second);
    EXPECT_EQ(again.status.last_bossbattle_time, first.start_time);
}

TEST_F(Allowance, RefusesAndTakesNothing) {
    // So large that a price summed up in int would overflow.
    constexpr int kMost = std::numeric_limits<int>::max();
    // For battle/add_bossbattle the numbers are the means (1 prisms, 0 tickets), the price or the
    // ticket's id, and how many. Two rights cost 40 here, so offering 20 gives 30010; a count of
    // zero, below zero or beyond the limit gives 30009. The last of battle/start's three numbers
    // asks for a sweep, which a boss not yet beaten refuses with 30004.
    const struct {
        const char *who, *method;
        std::vector<int> numbers;
        int code;
    } cases[] = {
        {"no_rights", kAdd, {1, 20, 2}, 30010},
        {"no_rights", kAdd, {1, 0, 0}, 30009},
        {"no_rights", kAdd, {1, -20, -1}, 30009},
        {"no_rights", kAdd, {1, 20, kMost}, 30009},
        {"no_rights", kAdd, {0, kBulletTicket, 1}, 30011},
        {"no_rights", kAdd, {0, kBossTicket, 6}, 15001},
        {"no_rights", kAdd, {0, kBossTicket, 0}, 30009},
        {"no_rights", kStart, {kHere, 1, 1}, 30004},
        {"no_rights", kStart, {kBeaten, 0, 1}, 30007},
        {"no_rights", kStart, {60302, 2, 1}, 30001},
        {"no_rights", kPass, {1, kBossTicket}, 15002},
        {"no_rights", kPass, {3, 0}, 30007},
        {"before_boss", kStart, {kHere, 2, 0}, 30002},
        {"before_boss", kStart, {kBeaten, 1, 1}, 19006},
        {"penniless", kStart, {kHere, 1, 0}, 19005},
        {"penniless", kStart, {kHere, 2, 0}, 15001},
        {"penniless", kAdd, {1, 20, 1}, 19005},
        {"penniless", kPass, {2, 0}, 19005},
        {"penniless", kPass, {1, kBulletTicket}, 30008},
    };
    auto all = [&] {
        json::object state{{"own", player.own()}};
        player.writeAll(state);
        return state;
    };
    for (const auto& [who, method, numbers, code] : cases) {
        SCOPED_TRACE(testing::PrintToString(std::tuple(who, method, numbers)));
        become(who);
        json::object before = all();
        EXPECT_EQ(refusalOf(method, numbers), code);
        EXPECT_TRUE(all() == before);
    }
}

TEST_F(Allowance, SweepsBesideTheRunningLive) {
    become("no_rights");
    battle_result running = start(kHere);
    battlerec before = record();
    now += 3;
    // With no right left the first sweep takes 20 prisms, the second a ticket. The boss had been
    // beaten once, so boss_cleared goes to 2 and then 3.
    for (int flag : {1, 2}) {
        std::int64_t prisms = player.count(kPrism), gold = player.count(world::Player::kGold);
        responses_battle swept = call(kStart, {kBeaten, flag, 1});
        ASSERT_TRUE(swept.end && swept.end->is_win && !swept.start);
        EXPECT_EQ(swept.end->reward->item.size(), 1u);  // her drop, and no first-win items
        EXPECT_EQ(player.count(world::Player::kGold), gold + swept.end->reward->medal);
        EXPECT_EQ(prisms - player.count(kPrism), flag == 1 ? 20 : 0);
        EXPECT_EQ(swept.stage_list->stage.at(0).boss_cleared, 1 + flag);
        EXPECT_EQ(swept.estimate->stage_id, kHere);
    }
    EXPECT_EQ(player.count(kBossTicket), 4);

    // It is really fought.
    player.change([&] { world::formTeam(player, 1, {"", "", "a10006", "", ""}); });
    // With a single girl in the team the sweep is lost: it ends at once as a loss and adds nothing
    // to boss_cleared.
    battle_end lost = *call(kStart, {60205, 1, 1}).end;
    EXPECT_FALSE(lost.is_win || record().is_win);
    EXPECT_EQ(listed(9).boss_cleared, 1);

    // The sweeps must not have written over the live begun before them: its stage, its kind and
    // its end time stand, and it pays its own reward below.
    EXPECT_THAT((std::array{record().stage_id, record().is_boss, record().next_battle_time}),
                ElementsAre(kHere, 0, before.next_battle_time));
    now += running.battle_second;
    EXPECT_EQ(end(kHere).reward->exp, running.reward->exp);
    EXPECT_EQ(record().is_win, running.is_win);
}

TEST_F(Allowance, PaysBulletLives) {
    become("no_rights");
    now += kHour;
    result_estimate expected = estimate();
    std::int64_t gold = player.count(world::Player::kGold);
    responses_battle first = call(kPass, {1, kBulletTicket});
    // The bullet live counts two hours of its own; the hour that the player was away stays due and
    // is told by pass() further down.
    EXPECT_EQ(first.pass->log.pass_time, 2 * kHour);
    EXPECT_NEAR(first.pass->is_passed, 2 * expected.battle_count_min, 1);
    EXPECT_GE(player.count(world::Player::kGold),
              gold + first.pass->is_passed * expected.medal_get_average);
    EXPECT_EQ(player.count(kBulletTicket), 1);
    EXPECT_EQ(first.daily->bullet_left_num_for_free, 1);

    // One free live, untouched by the ticket's, then six for prisms; the price stops at 90. A
    // ticket works even after the last paid one.
    for (int price : {0, 30, 60, 90, 90, 90, 90}) {
        EXPECT_EQ(daily().next_bullet_money, price);
        EXPECT_EQ(costOf(kPass, {2, 0}), price);
    }
    EXPECT_EQ(daily().bullet_left_num_for_money, 0);
    EXPECT_EQ(refusalOf(kPass, {2, 0}), 19007);
    EXPECT_EQ(costOf(kPass, {1, kBulletTicket}), 0);
    EXPECT_EQ(pass().log.pass_time, kHour);

    now += world::Calendar::kDay;
    for (int price : {0, 30}) EXPECT_EQ(costOf(kPass, {2, 0}), price);
}

TEST_F(Allowance, ComesWithTheMapAsItIsNow) {
    become("before_boss");
    constexpr size_t kListed = 10;
    EXPECT_TRUE(call(kStart, {kBeaten, 0, 0}).stage_list->stage.at(0).is_now);
    responses_battle started = call(kStart, {kHere, 0, 0});
    info_stage_list here = started.stage_list->stage.at(kListed);
    // The live must run its time, since one cut short wouldn't count as the win that opens the
    // boss.
    now += started.start->battle_second;
    EXPECT_TRUE(here.is_now && !here.is_boss);
    EXPECT_TRUE(call("battle/end", {kHere}).stage_list->stage.at(kListed).is_boss);
}

// Tours and players count on it, whatever their luck.
TEST_F(Allowance, ReadyMadePlayersWinWhatTheyStandBefore) {
    for (int luck = 0; luck < 10; ++luck) {
        become("before_boss");
        // The normal live is asserted first: its win opens the boss, without which the second
        // start would be refused.
        ASSERT_TRUE(watch(kHere).is_win);
        EXPECT_TRUE(watch(kHere, 1).is_win);
    }
    become("before_rank");
    EXPECT_EQ(numberAt(player.pc(), "level"), 9);
    EXPECT_EQ(watch(-1).status.level, 10);
}

}  // namespace
