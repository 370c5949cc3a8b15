// Lives as the client reads them, over many seeds.
#include <gmock/gmock.h>

#include <filesystem>
#include <set>

#include "server/battles/Dancers.h"
#include "server/battles/Journey.h"
#include "server/battles/live/Replay.h"
#include "server/battles/Rows.h"
#include "server/battles/Stage.h"
#include "world/battles/Mayor.h"

using namespace world;
using namespace game::data;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {

Elements elementsOf(const result_performance_type& values) {
    return {values.farming, values.industry, values.commerce};
}
Elements operator+(Elements a, const Elements& b) {
    for (int i = 0; i < kElements; ++i) a[i] += b[i];
    return a;
}
int total(const Elements& values) {
    return values[0] + values[1] + values[2];
}

using Action = std::pair<int, std::string>;  // with its phase

// Follows the records as a client does, and finds whatever wouldn't add up on its screen.
struct Spectator {
    // The tally in `bars` starts from the first record and is moved by `follow()` from what the
    // records tell. It must then equal the `gdp_bar` that the same record carries, so a client
    // that counts for itself and one that just copies see the same screen. A failed ASSERT leaves
    // only the function it stands in, which is why the caller still asks `HasFailure()`.
    void watch(const battle_result& battle) {
        // States belong to one battle, while the sets at the end of the struct go on growing from
        // life to life.
        lasting.clear();
        const std::vector<result_process>& records = battle.process;
        bars = capacity = records.front().gdp_bar;
        ASSERT_EQ(records.front().visitor_capacity, bars);
        // Starts below zero so that a first record at time 0 passes. From then on times must rise
        // strictly, as two records of the same moment would have no order.
        float due = -1;
        for (const result_process& record : records) {
            SCOPED_TRACE(record.action + " of turn " + std::to_string(record.turn));
            EXPECT_GT(record.pass_time, std::exchange(due, record.pass_time));
            actions.emplace(record.phase, record.action);
            // Has to come before the comparison, since it's what brings `bars` up to this record.
            follow(record);
            ASSERT_EQ(record.gdp_bar, bars);
            for (int side : {0, 1}) EXPECT_TRUE(bars[side] >= 0 && bars[side] <= capacity[side]);
        }
        EXPECT_EQ(records.back().phase, 0);
        // Allows from just under the last record's time to about one second more: with the last
        // record at 58.3, both 58.3 and a rounded-up 59 pass, but 60 doesn't.
        EXPECT_NEAR(battle.battle_second, due + 0.5, 0.51);
        // The larger share of a side's own capacity wins, not the larger bar: 300 of 1000 loses to
        // 200 of 500. Equal shares count as a loss for side 0.
        EXPECT_EQ(battle.is_win, 1.0 * bars[0] / capacity[0] > 1.0 * bars[1] / capacity[1]);
        EXPECT_GT(bars[0] + bars[1], 0);
        EXPECT_LE(records.back().turn, battle.stage->turn);
        // A life may stop before its last turn only because a bar has run empty.
        EXPECT_TRUE(bars[0] == 0 || bars[1] == 0 || records.back().turn == battle.stage->turn);
    }

    void follow(const result_process& record) {
        // New guests open a round, so both sides must still be standing, and the points for
        // `seeGathering()` are counted from zero again.
        if (record.action == "add_visitor") {
            EXPECT_TRUE(bars[0] > 0 && bars[1] > 0);
            shown = elementsOf(record.display_visitor);
            EXPECT_TRUE(total(shown) > 0 && total(shown) <= 200);
            isCrowded |= total(shown) > 195;
            points = {};
        }
        // Passives go first because they may raise `capacity`, against which `watch()` then holds
        // the bars.
        for (const result_passive_skill& owner : record.passive_skill) seePassives(owner, record);
        if (record.action == "skill_agent") seeSkill(record.skill.at(0), record);
        if (record.action == "attack_agent") seePerformance(record);
        if (record.action == "skill_turn_less") seeStatesEnd(record);
        if (record.action == "attack_result") seeGathering(record);
    }

    void seePassives(const result_passive_skill& owner, const result_process& record) {
        for (const result_passive_skill_1& skill : owner.skill_1) {
            handles.insert(static_cast<int>(Skill(*master().row("skill", skill.skill_id)).handle));
            EXPECT_FALSE(skill.btl_log_text.empty());
            // Of the passives, only state 8 touches the bars here.
            if (skill.state != 8) continue;
            // The tens of a position give its side: 11 to 19 is side 0, 21 to 29 is side 1.
            int side = owner.position_id / 10 - 1;
            // Has to be read before the next line overwrites the old capacity. After that the bar
            // counts as full at its new size.
            isLimitRaised |= record.gdp_bar[side] > capacity[side];
            bars[side] = capacity[side] = record.gdp_bar[side];
        }
    }

    void seeSkill(const result_process_skill& skill, const result_process& record) {
        EXPECT_FALSE(has(record.position_id, 1) || has(record.position_id, 2));  // sleep, a cold
        EXPECT_FALSE(skill.target.empty() || skill.btl_log_text.empty());
        motions.insert(skill.motion_id);
        voices.insert(skill.voice_id);
        for (const result_process_skill_target& target : skill.target) {
            hasFailed |= !target.is_success;
            // A resisted use is noted but proves nothing about its handle, so only one that lands
            // is put among those seen.
            if (!target.is_success) continue;
            handles.insert(skill.handle);
            // Ids up to 10 are no dancer's position, so there are no states to keep for them.
            if (target.position_id > 10) seeHit(skill, target, record.position_id);
        }
        const std::vector<int>& change = skill.diff.hp;
        // Handles 9 and 18 must move exactly one bar, and the others none. Two moved bars make the
        // sum 2, which fails either way.
        EXPECT_EQ((change[0] != 0) + (change[1] != 0), skill.handle == 9 || skill.handle == 18);
        for (int side : {0, 1}) bars[side] += change[side];
        // Guests change their kind but not their number. Only the direction of each change is
        // compared: from 50, 50, 50 to 60, 45, 45 the record's differences must be positive,
        // negative, negative, whatever their size.
        if (skill.handle == 11) {
            Elements now = elementsOf(record.display_visitor),
                     diff = elementsOf(skill.diff.visitor);
            EXPECT_EQ(total(now), total(shown));
            for (int i = 0; i < kElements; ++i) EXPECT_EQ(now[i] <=> shown[i], diff[i] <=> 0);
            shown = now;
        } else if (skill.handle == 12) {
            // The value is a count here and can't be more than the farming guests now shown.
            int count = skill.target.at(0).buffs.at(0).value;
            EXPECT_TRUE(count > 0 && count <= shown[Farming]);
        }
    }

    void seeHit(const result_process_skill& skill, const result_process_skill_target& target,
                int user) {
        // Look 3 keeps off what comes from the other side, but not from her own. It's asked of the
        // states from before this hit, so it has to stand ahead of the line that replaces them.
        EXPECT_FALSE(user / 10 != target.position_id / 10 && has(target.position_id, 3));
        // A record sends the target's whole list of states, so it replaces the old one instead of
        // being added to it.
        lasting[target.position_id] = target.buffs;
        looks.insert(skill.buff_type);
        // Handle 2 leaves its target without any state, and no other handle may do so.
        ASSERT_EQ(target.buffs.empty(), skill.handle == 2);
        if (target.buffs.empty()) return;
        const buff_status& last = target.buffs.back();
        EXPECT_EQ(std::pair(last.handle, last.buff_type), std::pair(skill.handle, skill.buff_type));
        if (last.handle != 1) return;
        // The value is a percentage of the usual, so above 100 is a rise: 125 needs look 5, 8 or
        // 10, and 80 needs 4, 7 or 9.
        EXPECT_THAT(last.buff_type,
                    last.value > 100 ? testing::AnyOf(5, 8, 10) : testing::AnyOf(4, 7, 9));
    }

    void seePerformance(const result_process& record) {
        int position = record.position_id, side = position / 10 - 1;
        const auto& [point, special, isHindered] = *record.performance;
        Elements hers = {point.farming, point.industry, point.commerce};
        // Her special points go to the one element that's named, and to farming for anything but
        // "industry" and "commerce". With 10, 10, 10 and 5 special points for "commerce" she
        // brings 10, 10, 15.
        hers[special == "industry" ? 1 : special == "commerce" ? 2 : 0] += point.special;
        points[side] = points[side] + hers;
        EXPECT_EQ(isHindered, has(position, 1));
        // Sleep is the one thing that brings her points to zero, and it always does.
        EXPECT_EQ(total(hers) == 0, has(position, 1));
        // Look 12 forbids the special points and look 11 assures them. With both, 12 has its way,
        // and sleep also overrules 11.
        if (has(position, 12)) {
            EXPECT_EQ(point.special, 0);
        } else if (has(position, 11) && !isHindered) {
            EXPECT_GT(point.special, 0);
        }
        // How much her mood moves the bar can't be told from the record, so the bar is taken over
        // as sent. `watch()` then proves only that it stays within its limits.
        if (has(position, 4) || has(position, 5)) bars[side] = record.gdp_bar[side];  // her mood
    }

    // Counts the turns down as a client would and works out who still has a state. A state with 2
    // turns becomes 1 and keeps her in the list; the next time it becomes 0, goes, and she must be
    // missing unless another state lasts.
    void seeStatesEnd(const result_process& record) {
        std::set<int> expected, listed;
        for (auto& [position, buffs] : lasting) {
            for (buff_status& buff : buffs) --buff.turn;
            std::erase_if(buffs, [](const buff_status& buff) { return buff.turn == 0; });
            if (!buffs.empty()) expected.insert(position);
        }
        for (const result_process_agent& agent : record.agent) listed.insert(agent.position_id);
        EXPECT_EQ(listed, expected);
    }

    void seeGathering(const result_process& record) {
        const auto& walking = record.display_separate_visitor;
        // Guests who walk to either side must add up to those shown, so none is lost or counted
        // twice.
        EXPECT_EQ(elementsOf(walking[0]) + elementsOf(walking[1]), shown);
        for (int side : {0, 1}) {
            EXPECT_EQ(elementsOf(record.sum_attack[side]), points[side]);
            // A client moves a bar only when the other side attacks.
            EXPECT_LE(record.gdp_bar[side], bars[side]);
            // If the other side has no points, the tally keeps its value, and `watch()` fails
            // should the record have lowered this bar all the same.
            if (total(points[1 - side]) > 0) bars[side] = record.gdp_bar[side];
        }
    }

    bool has(int position, int look) {
        // Asking about an unknown position adds an empty list for it, which `seeStatesEnd()`
        // passes over.
        return std::ranges::count(lasting[position], look, &buff_status::buff_type) > 0;
    }

    std::vector<int> bars, capacity;
    Elements shown;
    BySide<Elements> points;
    // By position: the states last sent for her, with their turns counted down here.
    std::map<int, std::vector<buff_status>> lasting;

    // What has been seen in all lives.
    std::set<Action> actions;
    std::set<int> handles, looks;
    std::set<std::string> motions, voices;
    // Rare cases that must turn up at least once, or the lives wouldn't have put them to the test.
    bool hasFailed = false, isLimitRaised = false, isCrowded = false;
};

struct Lives : testing::Test, Mayor {
    // Built anew from the player at each call, so edits to the girls show in the next team but not
    // in one already held.
    Team team() { return Dancers::ofPlayer(player, master(), 1); }
    int winsOf100(const Team& team, int stageId, bool isBoss) {
        Stage stage(master(), *master().row("map", stageId), isBoss);
        int wins = 0;
        for (int seed = 0; seed < 100; ++seed) {
            // Seeds 1000 to 1099 each time, so the count repeats exactly and can be read as a
            // percentage.
            Dice dice(1000 + seed);
            wins += stage.fight(team, dice).live.isWon;
        }
        return wins;
    }
};

TEST_F(Lives, AddUpAndShowEverything) {
    Spectator spectator;
    std::set<int> outcomes;
    const json::array& stages = master().rows("map");
    for (int seed = 0; seed < 120; ++seed) {
        SCOPED_TRACE(seed);
        // Every girl has her turns, with all her skills; sometimes alone.
        TeamMembers members;
        for (int place = 0; place < kPlaces; ++place) {
            // Steps of 7 keep the girls of a team apart while the seed moves all of them on: seed
            // 0 takes 10001, 10008, 10015 and so on, seed 1 takes 10002, 10009, 10016.
            int girl = 10001 + (seed + place * 7) % 30;
            // Seeds that end in 9 leave only the middle place filled.
            if (place != 2 && seed % 10 == 9) continue;
            player.give(girl, 1, now);
            json::object& agent = player.edit("agents", members[place] = Player::agentId(girl));
            agent["awaken"] = 4;
            // Odd levels from 1 to 79.
            agent["level"] = 1 + seed % 40 * 2;
        }
        formTeam(player, 1, members);
        // Since 40 and 3 share no divisor, the 120 seeds bring each of the first 40 stages three
        // times, once of these with its boss: stage 1 comes with seeds 1, 41 and 81, and only 81
        // divides by 3.
        Stage stage(master(), stages[seed % 40].as_object(), seed % 3 == 0);
        Dice dice(seed);
        Stage::Fought fought = stage.fight(team(), dice);
        auto battle = as<battle_result>({{"is_win", fought.live.isWon ? 1 : 0},
                                         {"battle_second", Replay::seconds(fought.live)},
                                         {"stage", stage.describe()},
                                         {"process", Replay::process(fought.live, fought.teams)}});
        spectator.watch(battle);
        outcomes.insert(battle.is_win);
        // The next lives would most likely repeat the same failure many times over.
        if (HasFailure()) return;
    }

    EXPECT_THAT(outcomes, ElementsAre(0, 1));
    EXPECT_THAT(spectator.actions, testing::IsSupersetOf<Action>({{1, "battle_start"},
                                                                  {1, "passive_param"},
                                                                  {2, "add_visitor"},
                                                                  {2, "passive_visitor"},
                                                                  {3, "skill_agent"},
                                                                  {4, "attack_agent"},
                                                                  {5, "attack_after"},
                                                                  {6, "attack_team"},
                                                                  {6, "skill_turn_less"},
                                                                  {7, "attack_result"},
                                                                  {8, "turn_end"},
                                                                  {9, "passive_end"},
                                                                  {9, "battle_end"}}));
    // A set is sorted, so this asks for exactly these handles, with none missing and none besides.
    EXPECT_THAT(spectator.handles,
                ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13, 14, 15, 16, 17, 18));
    EXPECT_THAT(spectator.looks, ElementsAre(1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 101, 102));
    EXPECT_TRUE(spectator.hasFailed && spectator.isLimitRaised && spectator.isCrowded);
    EXPECT_THAT(spectator.motions,
                testing::Each(testing::MatchesRegex("12_0000_00[4-8]0|12_00[0-3][0-9]_0010")));
    for (const std::string& voice : spectator.voices)
        EXPECT_TRUE(std::filesystem::exists(SOUND_DATA "/" + voice + ".wav")) << voice;
}

// Against her twin, a dancer with more of any one status comes off better.
TEST_F(Lives, CountEveryStatus) {
    Dancer twin{.character = 1};
    twin.strength.fill(1000);
    const Venue venue{.turns = 3, .guests = {50, 50, 50}, .worth = 300};
    // Adds up how much more of its bar side 0 keeps than side 1. Ending at 600 of 1000 against 450
    // of 1000 adds 0.15. Dividing by the first bars puts unequal bars on one scale.
    auto lead = [&](const Dancer& dancer) {
        double all = 0;
        for (int seed = 0; seed < 50; ++seed) {
            Dice dice(seed);
            Live live =
                Live::fight({Dancers::lineUp({dancer}), Dancers::lineUp({twin})}, venue, dice);
            const BySide<int>&first = live.steps.front().bars, &last = live.steps.back().bars;
            all += 1.0 * last[0] / first[0] - 1.0 * last[1] / first[1];
        }
        return all;
    };
    for (int status = 0; status < kStatuses; ++status) {
        Dancer better = twin;
        better.strength[status] *= 5;
        // Measured against twin versus twin on the same seeds and not against zero, so an
        // advantage of side 0 itself cancels out.
        EXPECT_GT(lead(better), lead(twin)) << status;
    }
}

TEST_F(Lives, KnowOnlyTheSkillsThatAreUnlocked) {
    // The third skill comes with the third awakening, not the second.
    for (auto [awakenings, skills] : {std::pair(0, 1u), {1, 2u}, {3, 3u}, {4, 4u}}) {
        player.edit("agents", "a10001")["awaken"] = awakenings;
        EXPECT_EQ(team()[2]->skills.size(), skills);
    }
}

TEST_F(Lives, AskANewTeamToGrow) {
    Team beginners = team();
    EXPECT_GE(winsOf100(beginners, 60101, false), 90);
    EXPECT_GE(winsOf100(beginners, 60101, true), 80);
    EXPECT_LE(winsOf100(beginners, 60103, true), 10);
    EXPECT_LE(winsOf100(beginners, 60201, false), 10);
    EXPECT_NEAR(estimate().battle_second_average, 60, 15);

    // Changes the player, so the team has to be built again; `beginners` would still be the old
    // one.
    become("growing");
    EXPECT_GE(winsOf100(team(), 60301, false), 80);
    EXPECT_GE(winsOf100(team(), 60301, true), 50);
    EXPECT_LE(winsOf100(team(), 60501, true), 10);

    // The last boss can be beaten.
    for (const std::optional<Dancer>& dancer : team()) {
        json::object& agent = player.edit("agents", dancer->agent);
        agent["level"] = 90;
        agent["awaken"] = 3;
        // Slot 4 is left out, as it holds her landmark. The ids follow from the slot: 20108 for
        // slot 0, 20308 for slot 1, up to 21708 for slot 8.
        for (int slot : {0, 1, 2, 3, 5, 6, 7, 8})
            player.giveToWear(dancer->agent, slot, 20108 + slot * 200, now);
    }
    EXPECT_GE(winsOf100(team(), 60805, true), 80);
}

// Weak, even and strong teams. What they are told is also what their time away is paid by.
TEST_F(Lives, GoAsForecast) {
    // At this many lives the win rate has a standard error of at most 0.8 points, so most of the 4
    // allowed below is left to the forecast itself.
    constexpr int kLives = 4000;
    become("growing");
    std::set<int> told;
    for (int id : {60301, 60304, 60401, 60403, 60501, 60503}) {
        SCOPED_TRACE(id);
        const json::object& row = *master().row("map", id);
        // `estimate()` is given no stage and goes by where the player stands.
        Journey(player, master()).moveTo(row);
        const Stage stage(master(), row, false);
        const Team hers = team();
        int wins = 0;
        double gold = 0, experience = 0;
        for (int i = 0; i < kLives; ++i) {
            Dice dice(random());
            Stage::Fought fought = stage.fight(hers, dice);
            wins += fought.live.isWon;
            gold += fought.rewards.gold;
            experience += fought.rewards.experience;
        }
        const result_estimate forecast = estimate();
        told.insert(forecast.win_rate);
        EXPECT_NEAR(forecast.win_rate, 100.0 * wins / kLives, 4);
        // Turns the 4 points of win rate into gold or experience. With 2000 wins and 200000 gold
        // in all, a win brings 100, so 4 points are worth 4 and the average of 50 may be off by
        // 4.5.
        const double pointsOfAWin = 4.0 / 100 / wins;
        EXPECT_NEAR(forecast.medal_get_average, gold / kLives, 0.5 + gold * pointsOfAWin);
        EXPECT_NEAR(forecast.exp_get_average, experience / kLives, 0.5 + experience * pointsOfAWin);
    }
    // The stages must span hopeless to nearly sure, or the forecast would be tried at one end
    // only.
    EXPECT_LT(*told.begin(), 20);
    EXPECT_GT(*told.rbegin(), 90);
}

TEST_F(Lives, SeeEveryGirlWithHerLandmark) {
    for (const json::value& row : master().rows("agent")) {
        const json::object& girl = row.as_object();
        // The player already has some of these girls, so this also gives a girl a second time,
        // which must not bring another landmark into the count at the end.
        player.give(numberAt(girl, "ID"), 1, now);
        const json::object& agent = *player.find("agents", Player::agentId(numberAt(girl, "ID")));
        const json::object* worn = player.find("equips", agent.at("equip_ids").at(4).as_string());
        ASSERT_TRUE(worn);
        EXPECT_EQ(worn->at("data_id"), girl.at("has_landmark"));
        EXPECT_EQ(worn->at("attach_to").at(0), agent.at("agent_id"));
        EXPECT_GT(Strength::ofAgent(agent, player, master()).power(0),
                  2 * Strength::ofGirl(girl, 1, 0).power(0));
    }
    EXPECT_EQ(player.all("equips").size(), master().rows("agent").size() + 6);  // none twice
}

TEST(Skills, SayWhatTheyDo) {
    const json::object& own = *master().row("skill", 15001);
    EXPECT_EQ(own.at("message"), "3ターンの間、自分の農業が25%上がります。");
    // The text names the rise, the value the result: 25% more is 125.
    EXPECT_EQ(std::pair(Skill(own).value, Skill(own).look), std::pair(125, 8));
    for (const json::value& row : master().rows("skill")) {
        std::string texts =
            textAt(row.as_object(), "message") + textAt(row.as_object(), "btl_log_text");
        // Signs of a template filled in badly: a placeholder left over, zero turns, no word
        // between "の" and "が", or a change of 0%. "0ターン" would match ten turns as well, while
        // "が0%" doesn't match 10%.
        EXPECT_THAT(texts, testing::Not(testing::AnyOf(HasSubstr("{"), HasSubstr("0ターン"),
                                                       HasSubstr("分のが"), HasSubstr("が0%"))));
    }
}

}  // namespace
