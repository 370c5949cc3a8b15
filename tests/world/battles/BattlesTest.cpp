// The methods of the endless battle.
#include <gmock/gmock.h>

#include <boost/json/parse.hpp>

#include "net/SampleWorld.h"
#include "records/replies/PlayerRecords.h"
#include "server/battles/Journey.h"
#include "server/battles/Rows.h"
#include "server/goods/Depot.h"
#include "world/battles/Quester.h"

using namespace game::data;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::SizeIs;
using world::numberAt;
namespace json = boost::json;

namespace {

constexpr int kFirst = 60101, kSecond = 60102, kHour = 60 * 60;

struct Battles : Quester {
    void reachTheBoss() {
        // Three wins open the boss; entering them directly spares the fights.
        world::Journey(player, master()).addWins(*master().row("map", kFirst), 3);
    }

    std::int64_t gold() { return player.count(world::Player::kGold); }
    int experience() { return numberAt(player.pc(), "exp"); }
    int girls(const char* key) { return numberAt(*player.find("agents", "a10001"), key); }
    int levelUps() { return numberAt(result.at("pc").as_object(), "_was_levelup"); }
};

TEST_F(Battles, LeadFromStageToStage) {
    EXPECT_EQ(refusalOf("battle/end", {kFirst}), 30006);
    for (int closed : {kSecond, 7}) EXPECT_EQ(refusalOf("battle/start", {closed, 0, 0}), 30001);
    for (int wins = 0; wins < 3; ++wins) {
        EXPECT_EQ(refusalOf("battle/start", {kFirst, 1, 0}), 30002);
        EXPECT_EQ(std::pair(listed(0).normal_cleared, listed(0).is_boss), std::pair(wins, 0));
        // -1 stands for the stage that the player has reached.
        ASSERT_TRUE(watch(-1).is_win);
    }
    EXPECT_TRUE(listed(0).is_boss);

    // teams[1] is the other side. Its boss stands in the middle, place 2, and an empty place has
    // chara_id 0.
    battle_result boss = start(kFirst, 1);
    const result_team_agents& herself = boss.teams[1].agents[2];
    EXPECT_THAT((std::array{herself.name, herself.spine_id, herself.skin_id}),
                ElementsAre(listed(0).boss_name, "0001", "1005"));
    EXPECT_EQ(boss.stage->enemy_equip.at(0), 29001);
    EXPECT_NE(boss.teams[1].agents[1].chara_id, 0);
    EXPECT_EQ(boss.teams[1].agents[0].chara_id, 0);
    EXPECT_EQ(record().next_battle_time, now + boss.battle_second);
    EXPECT_FALSE(listed(1).is_open);

    now += 5;  // skipped
    std::int64_t prisms = player.count(world::Player::kPrism);
    // A boss may be ended early and still counts as won, unlike a normal live, which
    // CountForNothingWhenCutShort covers. The next stage opens and becomes the current one at
    // once.
    EXPECT_EQ(call("battle/end", {kFirst}).estimate->stage_id, kSecond);
    EXPECT_EQ(record().next_battle_time, now);
    EXPECT_EQ(std::pair(record().stage_id, record().is_win), std::pair(kFirst, 1));
    EXPECT_TRUE(listed(0).is_now && listed(1).is_open && !listed(2).is_open);

    // A second win brings neither her first gifts nor the player back.
    EXPECT_EQ(start(-1).stage->stage_id, kSecond);
    EXPECT_TRUE(listed(1).is_now);
    watch(kFirst);
    ASSERT_TRUE(watch(kFirst, 1).is_win);
    // She went back to the first stage by naming it, and this win doesn't move her on as the first
    // one did.
    EXPECT_EQ(estimate().stage_id, kFirst);
    EXPECT_EQ(player.count(world::Player::kPrism), prisms + 30);
}

TEST_F(Battles, LieBehindAReadyMadePlayer) {
    // The player stands at 60301, the first stage of the third area: with eight areas of five
    // stages, ten stages lie behind, beaten and open, and 29 ahead are shut.
    become("growing");
    battle_stage_list list = *call("battle/stage_list", {0}).stage_list;
    ASSERT_EQ(std::pair(list.area.size(), list.stage.size()), std::pair(8ul, 40ul));
    for (const info_stage_list& stage : list.stage) {
        EXPECT_EQ(stage.is_open, stage.id <= 60301);
        EXPECT_EQ(stage.boss_cleared, stage.id < 60301);
        EXPECT_EQ(stage.is_now, stage.id == 60301);
    }
    for (const info_area_list& area : list.area)
        EXPECT_EQ(std::pair(area.is_open, area.is_now),
                  (std::pair<int, int>(area.id <= 3, area.id == 3)));
    EXPECT_EQ(list.estimate.stage_id, 60301);
}

TEST_F(Battles, PayOnce) {
    std::int64_t before = gold();
    battle_result first = start(kFirst);
    // One second short, a new start gives back the running live whole, with nothing drawn or paid
    // again; an end call so near to the due time is paid in full.
    now += first.battle_second - 1;
    EXPECT_TRUE(start(kFirst) == first);
    EXPECT_EQ(refusalOf("battle/end", {kSecond}), 30006);
    EXPECT_EQ(gold(), before);
    // An end call may come more than once: the answer repeats the reward, but gold and experience
    // are added the first time alone.
    for (int times = 0; times < 3; ++times) {
        EXPECT_TRUE(end(kFirst).reward == first.reward);
        EXPECT_EQ(gold(), before + first.reward->medal);
        EXPECT_EQ(experience(), first.reward->exp);
        EXPECT_EQ(girls("exp"), first.reward->agent_exp);
    }
    EXPECT_EQ(record().next_battle_time, now + 1);  // skipping a normal one gains nothing

    // Their ends get lost: one runs out, and one gives way to another request.
    battle_result second = start(kFirst);
    now += second.battle_second;
    // This start settles the second live, whose time is up, before it begins the third. The
    // refused request further down settles the third: the opened boss and the sum of three medals
    // need both.
    battle_result third = start(kFirst);
    EXPECT_EQ(third.start_time, now);
    now += third.battle_second;
    EXPECT_EQ(refusalOf("battle/start", {kSecond, 0, 0}), 30001);
    start(kFirst, 1);  // which the third win has opened
    EXPECT_EQ(gold(), before + first.reward->medal + second.reward->medal + third.reward->medal);
    EXPECT_EQ(listed(0).normal_cleared, 3);
}

// By its end or by the next start, whoever asks how often; but a clock may go back.
TEST_F(Battles, CountForNothingWhenCutShort) {
    constexpr int kDay = 24 * kHour;
    std::int64_t before = gold();
    for (int times = 0; times < 3; ++times) {
        now += start(kFirst).battle_second / 2;
        const battle_end cut = end(kFirst);
        EXPECT_EQ((std::array{cut.reward->medal, cut.reward->exp, cut.is_win}),
                  (std::array{0, 0, 0}));
        now += kHour / 60;  // its time has come, but it is over
        EXPECT_EQ(end(kFirst).reward->medal, 0);
        start(kFirst);
        // Three rounds of cut lives would open the boss if they counted as wins.
        EXPECT_EQ(refusalOf("battle/start", {kFirst, 1, 0}), 30002);
    }
    EXPECT_EQ(std::pair(gold(), experience()), std::pair(before, 0));
    EXPECT_EQ(listed(0).normal_cleared, 0);

    const int due = start(kFirst).reward->medal;
    // The end now comes a day before the start. Time that runs backwards isn't taken for a live
    // cut short, so the full reward is paid.
    now -= kDay;
    EXPECT_EQ(end(kFirst).reward->medal, due);
    EXPECT_EQ(gold(), before + due);
}

// Its end call was lost, so that the client names the boss's stage once more.
TEST_F(Battles, LeadOnAfterABossThatNobodyHasSeenEnd) {
    reachTheBoss();
    battle_result boss = start(kFirst, 1);
    ASSERT_TRUE(boss.is_win);
    std::int64_t before = gold();
    now += boss.battle_second;
    // This start pays the boss, while its own live has yet to be settled, so the gold seen next is
    // the boss's alone.
    now += start(kFirst).battle_second;
    EXPECT_EQ(gold(), before + boss.reward->medal);
    EXPECT_THAT(player.own().at("presents").as_array(), SizeIs(boss.reward->item.size()));
    EXPECT_EQ(estimate().stage_id, kSecond);
    // The client still names the first stage, yet ending its normal live mustn't bring the player
    // back there.
    EXPECT_TRUE(end(kFirst).is_win);
    EXPECT_EQ(estimate().stage_id, kSecond);
}

TEST_F(Battles, PayLittleForALoss) {
    // Puts a new player where she can't win. 60401 is the first stage of the fourth area, so its
    // place in the list is 3 * 5 + 0 = 15.
    world::Journey(player, master()).skipTo(*master().row("map", 60401));
    std::int64_t before = gold();
    battle_end lost = watch(60401);
    EXPECT_FALSE(lost.is_win || record().is_win);
    EXPECT_EQ(gold(), before);
    EXPECT_THAT(lost.reward->item, IsEmpty());
    EXPECT_EQ(listed(15).normal_cleared, 0);
}

TEST_F(Battles, RaiseTheMayorAndLetHerGirlsFollow) {
    player.editPc()["exp"] = 69;                   // one short of rank 3
    player.edit("agents", "a10001")["exp"] = 900;  // enough for level 8
    battle_end ended = watch(kFirst);
    // The live lifts her past rank 2 to 3 in one go, which levelUps() gives as 2. The girl's
    // m_level stops at the mayor's 3 though her experience would do for 8, and the surplus stays
    // in exp; level isn't touched.
    EXPECT_EQ(std::pair(ended.status.level, levelUps()), std::pair(3, 2));
    EXPECT_THAT((std::array{girls("level"), girls("m_level"), girls("exp")}),
                ElementsAre(1, 3, 900 + ended.reward->agent_exp));
    EXPECT_EQ(numberAt(*player.find("agents", "a10002"), "m_level"), 1);

    watch(kFirst);
    // The rise is told in one reply: neither the next one nor the player written out afresh
    // repeats it.
    EXPECT_EQ(levelUps(), 0);
    player.writeAll(result);
    EXPECT_EQ(levelUps(), 0);
}

TEST_F(Battles, GoOnWhileThePlayerIsAway) {
    // Five minutes are too short to be paid, but they aren't lost: with the rest they make up two
    // full hours.
    now += 5 * 60;
    EXPECT_EQ(pass().is_passed, 0);
    now += 2 * kHour - 5 * 60;
    result_estimate expected = estimate();
    std::int64_t before = gold();
    int room = freePlaces(player, master());
    // Starting a live mustn't swallow the time away, which is still asked for afterwards.
    battle_result open = start(kFirst);  // before she has asked
    result_pass away = pass();
    EXPECT_EQ(away.log.pass_time, 2 * kHour);
    EXPECT_NEAR(away.is_passed, 2 * expected.battle_count_min, 1);
    EXPECT_EQ(away.log.win_count + away.log.lose_count, away.is_passed);
    EXPECT_EQ(away.log.all_gold, away.is_passed * expected.medal_get_average);
    EXPECT_EQ(away.log.all_exp, away.is_passed * expected.exp_get_average);
    EXPECT_EQ(std::pair(gold() - before, experience()),
              (std::pair<std::int64_t, int>(away.log.all_gold, away.log.all_exp)));
    EXPECT_GT(levelUps(), 0);
    EXPECT_GT(girls("m_level"), 1);
    // The rate is in percent: 40 lives at 50 would fill 20 places.
    EXPECT_EQ(room - freePlaces(player, master()), away.is_passed * expected.item_get_rate / 100);
    EXPECT_EQ(listed(0).normal_cleared, away.log.win_count);
    EXPECT_EQ(pass().is_passed, 0);

    // The live that she left is hers too, and its time isn't counted again.
    now += open.battle_second + kHour;
    // Just the hour after the open live's end counts as time away; the live itself stays due, and
    // the next start pays it.
    EXPECT_EQ(pass().log.pass_time, kHour);
    before = gold();
    start(kFirst);
    EXPECT_EQ(gold(), before + open.reward->medal);
    EXPECT_EQ(pass().is_passed, 0);
    now += 100 * kHour;
    // Of a hundred hours away, twelve are paid.
    EXPECT_EQ(pass().log.pass_time, 12 * kHour);
}

TEST_F(Battles, SellWhatHasNoPlace) {
    // The buildings kept and the gold for those sold, of twelve hours at a stage that drops ★3 at
    // best.
    auto drops = [&](std::vector<int> autoSales) {
        become("nearly_full");
        for (int autoSale : autoSales)
            player.editPc().at("flags").as_object()["auto_sale_" + std::to_string(autoSale)] = 1;
        now += 12 * kHour;
        std::int64_t before = gold();
        info_pass log = pass().log;
        // The log falls into three sums: the price of what was sold, the buildings kept, whose ids
        // begin with 2, and pieces. The conditional yields a reference, so += goes to the chosen
        // sum.
        int kept = 0, pieces = 0, price = 0;
        for (const info_pass_item& item : log.item_count)
            (item.is_change_coin ? price : item.item_id[0] == '2' ? kept : pieces) += item.num;
        EXPECT_GT(pieces, 0);
        EXPECT_GT(price, 0);
        EXPECT_EQ(gold(), before + log.all_gold + price);
        EXPECT_EQ(freePlaces(player, master()), 5 - kept);
        return kept;
    };
    // The flags count from 0 for ★1. With ★1 and ★2 sold, the ★3 ones fill the five free places;
    // with ★3 sold as well, none is kept and the places stay free.
    EXPECT_EQ(drops({0, 1}), 5);
    EXPECT_EQ(drops({0, 1, 2}), 0);
}

TEST_F(Battles, OfTheTutorialAreFixedWins) {
    for (int isBoss : {0, 1}) {
        battle_result first = *call("battle/tutorial", {isBoss}).start;
        EXPECT_EQ(first.is_win, 1);
        EXPECT_EQ(first.process.back().gdp_bar[1], 0);
        EXPECT_EQ(first.teams[1].agents[2].skin_id == "1005", isBoss);
        EXPECT_GT(std::ranges::count(first.process, "skill_agent", &result_process::action), 0);
        // With a second turn, the secretary would run out of words.
        EXPECT_EQ(first.process.back().turn == 1, !isBoss);

        // Another player an hour later gets the same fight, and neither the reply nor the stored
        // state touches what is hers: result holds one member and own() is unchanged.
        become("growing");
        json::object own = player.own();
        now += kHour;
        EXPECT_TRUE(call("battle/tutorial", {isBoss}).start->process == first.process);
        EXPECT_EQ(result.size(), 1u);  // nothing of the player's
        EXPECT_EQ(player.own(), own);
    }
}

// What the client would write of a record, it must have been sent.
void findMissing(const json::value& known, const json::value& sent, const std::string& where,
                 std::set<std::string>& missing) {
    // Elements of a list share one name without their index, so a key lacking in all 40 stages is
    // one entry, stage_list.stage.is_now say.
    if (const json::array* list = known.if_array()) {
        for (size_t i = 0; i < list->size(); ++i)
            findMissing((*list)[i], sent.at(i), where, missing);
    } else if (const json::object* record = known.if_object()) {
        for (const auto& [key, value] : *record) {
            std::string name = where + "." + std::string(key);
            const json::value* member = sent.as_object().if_contains(key);
            // A record that is missing altogether is named once; its members aren't looked for.
            member ? findMissing(value, *member, name, missing) : void(missing.insert(name));
        }
    }
}

TEST_F(Battles, SendEveryKey) {
    reachTheBoss();
    const std::tuple<const char*, std::vector<int>, const char*> calls[] = {
        {"battle/pass", {0, 0}, "pass"},
        {"battle/start", {kFirst, 1, 0}, "start"},
        {"battle/end", {kFirst}, "end"},
        {"battle/pass", {2, 0}, "pass"},
        {"battle/add_bossbattle", {0, 40801, 1}, "daily"},
        {"battle/stage_list", {0}, "stage_list"},
        {"battle/tutorial", {0}, "start"}};
    std::set<std::string> missing;
    for (const auto& [method, arguments, name] : calls) {
        // The reply as the client's records hold it, written out again: members that were not sent
        // appear here with their defaults, which is how a lacking key is found. A sent key unknown
        // to the records makes known.at() throw.
        json::value known = json::parse(engine::writeJson(call(method, arguments)));
        const json::object& sent = result.at("battle").as_object();
        EXPECT_TRUE(sent.contains(name)) << method;
        for (const auto& [key, record] : sent)
            findMissing(known.at(key), record, std::string(key), missing);
    }
    EXPECT_THAT(missing, IsEmpty());
}

struct BattlesOverTheWire : SampleWorld {};

TEST_F(BattlesOverTheWire, ReachThePool) {
    using game::NetworkManager;
    logIn();
    EXPECT_EQ(pool.getLoginProgressBattleStage(), kFirst);
    EXPECT_THAT((std::array{pool.getBossChallengeRightsNum(), pool.getBossChallengeFreeRightsNum(),
                            pool.GetUsePayingStone()}),
                ElementsAre(3, 3, 0));
    auto ask = [&](const char* method, auto... arguments) {
        return result(game::call(game::RpcMethod{method, game::RpcMethod::NoMask}, arguments...));
    };
    game::Reply reply = ask("battle/start", kFirst, 0, 0);
    ASSERT_TRUE(reply);
    const battle_result& started = *reply->battle->start;
    auto hers = pool.getVessamorTotalStatus("a10001");
    // The middle place is a10001's. The server's figures for the fight must equal those in the
    // client's pool, though they go by other names: speed is off, charm is sat, concentration is
    // men.
    const result_team_agents& centre = started.teams[0].agents[2];
    EXPECT_THAT((std::array<std::int64_t, 6>{centre.attack.farming, centre.attack.industry,
                                             centre.attack.commerce, centre.speed, centre.charm,
                                             centre.concentration}),
                ElementsAre(hers->farm, hers->indu, hers->comm, hers->off, hers->sat, hers->men));

    int gold = pool.player().coin_s;
    lockstep.skip(std::chrono::seconds(started.battle_second));
    ASSERT_TRUE(ask("battle/end", kFirst));
    EXPECT_EQ(pool.player().coin_s, gold + started.reward->medal);
    EXPECT_EQ(pool.getBossChallengeProgress(), 1);

    // A boss that the game is closed on is settled at the next login.
    for (int wins = 1; wins < 3; ++wins) {
        ASSERT_TRUE(ask("battle/start", kFirst, 0, 0));
        // Long enough for the live to count; these two wins, with the one above, make the three
        // that open the boss.
        lockstep.skip(std::chrono::minutes(2));
        ASSERT_TRUE(ask("battle/end", kFirst));
    }
    ASSERT_TRUE(ask("battle/start", kFirst, 1, 0)->battle->start->is_win);
    int rank = pool.player().level;
    // Cleared, so that afterwards it holds just the ranks gained through the login, to be compared
    // with the rank taken before it.
    pool.setNeedPlayerLevelUpView(0);
    logIn();
    EXPECT_EQ(pool.getLoginProgressBattleStage(), kSecond);
    EXPECT_EQ(pool.getNeedPlayerLevelUpView(), pool.player().level - rank);
    EXPECT_GT(pool.player().level, rank);
}

}  // namespace
