// Skills beside the numbers in their texts.
#include <cmath>
#include <map>
#include <regex>
#include <set>

#include "server/battles/Dancers.h"
#include "server/battles/live/Casting.h"
#include "server/battles/Raids.h"
#include "server/battles/Rows.h"
#include "server/battles/Stage.h"
#include "server/social/Society.h"
#include "world/battles/Mayor.h"

using namespace world;

namespace {

constexpr int kUsual = 1000;  // of every status

std::string messageOf(const Skill& skill) {
    return textAt(*skill.row, "message");
}
// The percents that a text names; "halved" is one, too.
std::set<int> promisedBy(const Skill& skill) {
    const std::string text = messageOf(skill);
    std::smatch found;
    // Only the first percentage counts. A text without any gives an empty set, and its skill must
    // then change nothing that's measured.
    if (std::regex_search(text, found, std::regex("(\\d+)%"))) return {std::stoi(found[1])};
    if (text.find("半分") != text.npos) return {50};
    return {};
}

// What one use changes, in percent: of the dancers, of the bars and of the guests.
std::set<int> changesBy(const Skill& skill) {
    // Builds a floor of equal dancers, lets one use the skill and collects the size of whatever
    // differs afterwards. As the result is a set, 25% on five dancers is a single 25, while a side
    // effect of another size shows up as a second number and fails the comparison.
    Floor floor;
    for (int side = 0; side < kSides; ++side) {
        for (int place = 0; place < kPlaces; ++place) {
            Performer& one =
                floor.sides[side].performers.emplace_back(side, positionOf(side, place));
            one.strength.fill(kUsual);
        }
        // Half full, so that a skill can move the bar up as well as down without meeting a limit
        // at once.
        floor.sides[side].bar = kUsual;
        floor.sides[side].capacity = 2 * kUsual;
    }
    // With 100 of each kind, a change in guests is already a percentage.
    floor.guests = floor.shown = {100, 100, 100};
    Step step{.action = Step::SkillUse, .turn = 1};
    // Tries further seeds until the first hit succeeds. If all 100 fail, what's promised is
    // missing from the result and the test fails.
    auto isResisted = [&] { return step.hits.empty() || !step.hits[0].isSuccess; };
    for (int seed = 0; seed < 100 && isResisted(); ++seed) {
        // Starts from an empty step, or the hits of the last try would be judged again.
        step = {.action = Step::SkillUse, .turn = 1};
        Dice dice(seed);
        Casting{floor, floor.sides[0].performers[2], skill}.perform(dice, step);
    }

    std::set<int> changes{floor.guestPercent - 100};
    // A bar change of 250 against the usual 1000 gives 25. The sign is dropped, since the texts
    // name only sizes.
    for (int change : step.barChange) changes.insert(std::abs(change) * 100 / kUsual);
    for (int change : step.guestChange) changes.insert(std::abs(change));
    for (const Side& side : floor.sides) {
        for (const Performer& one : side.performers) {
            for (int i = 0; i < kStatuses; ++i) {
                // The other statuses come out in percent by dividing by 10: 1250 differs by 250,
                // which gives 25.
                if (i != Gdp)
                    changes.insert(std::abs(one.status(static_cast<Status>(i)) - kUsual) / 10);
            }
            for (int state : {kGdpState, kChanceState})
                changes.insert(std::abs(one.percentOf(state) - 100));
        }
    }
    // Whatever stayed the same has put in a 0.
    changes.erase(0);
    return changes;
}

// What one that is always at work changes, beside the same live without it.
std::set<int> lastingChangesBy(const Skill& skill) {
    const Stage stage(master(), master().rows("map").back().as_object(), false);
    // Strong enough, at 100 times the usual, to win with or without the skill. A lost life would
    // make the rewards incomparable, so the wins are checked below.
    auto starWith = [](const std::vector<Skill>& skills) {
        Dancer star;
        star.strength.fill(100 * kUsual);
        star.skills = skills;
        return Dancers::lineUp({star});
    };
    auto fight = [&](const std::vector<Skill>& skills) {
        // The same seed for both lives, so that the skill is what sets them apart.
        Dice dice(1);
        return stage.fight(starWith(skills), dice);
    };
    auto guestsOf = [&](const std::vector<Skill>& skills) {
        Dice dice(1);
        // Many guests in a single turn, so that rounding to whole guests hardly shows in the
        // percentage.
        const Venue venue{.turns = 1, .guests = {9999, 9999, 9999}};
        const Live live = Live::fight({starWith(skills), starWith({})}, venue, dice);
        auto gathering = std::ranges::find(live.steps, Step::Gathering, &Step::action);
        // Both sides together, since guests who only change sides aren't more guests.
        return sum(gathering->won[0]) + sum(gathering->won[1]);
    };
    auto more = [](double with, double without) {
        // Rounds before taking off the 100: 1250 against 1000 gives 125, and so 25.
        return static_cast<int>(std::lround(100 * with / without)) - 100;
    };
    const Stage::Fought with = fight({skill}), without = fight({});
    EXPECT_TRUE(with.live.isWon && without.live.isWon);
    std::set<int> changes{
        more(with.rewards.gold, without.rewards.gold),
        more(with.rewards.experience, without.rewards.experience),
        more(with.rewards.girlsExperience, without.rewards.girlsExperience),
        more(stage.dropChance(with.live), stage.dropChance(without.live)),
        more(guestsOf({skill}), guestsOf({})),
        with.live.rewardPercent(Handle::MoreVersusPoints) - 100,
    };
    // Statuses are measured apart from the fights, by applying the skill to a plain 1000 of each.
    Strength strength;
    strength.fill(kUsual);
    skill.applyTo(strength);
    for (int status : strength) changes.insert(more(status, kUsual));
    changes.erase(0);
    return changes;
}

TEST(Effects, AreAsLargeAsTheirTextsSay) {
    std::set<Handle> seen;
    for (const json::value& row : master().rows("skill")) {
        const Skill skill(row.as_object());
        // Neither shows in the numbers measured here. The charm has a test of its own below.
        if (skill.handle == Handle::Charm || skill.handle == Handle::Remove) continue;
        EXPECT_EQ(skill.isPassive ? lastingChangesBy(skill) : changesBy(skill), promisedBy(skill))
            << messageOf(skill);
        seen.insert(skill.handle);
    }
    // With the two left out above this makes 18 handles, so none may be missing from the master's
    // rows.
    EXPECT_EQ(seen.size(), 16u);
}

TEST(Effects, ACharmHalvesAPerformance) {
    Dancer dancer;
    dancer.strength.fill(kUsual);
    // Copied once the strength is filled, so the two differ only by the skill.
    Dancer charmer = dancer;
    Skill& charm = charmer.skills.emplace_back(*master().row("skill", 15113));
    charm.chance = 100;
    double points = 0;
    int times = 0;
    for (int seed = 0; seed < 500; ++seed) {
        Dice dice(seed);
        const Live live = Live::fight({Dancers::lineUp({charmer}), Dancers::lineUp({dancer})},
                                      {.turns = 1, .guests = {9, 9, 9}, .worth = 9}, dice);
        auto use = std::ranges::find(live.steps, Step::SkillUse, &Step::action);
        // Lives in which the charm isn't used or is resisted say nothing about its effect.
        if (use == live.steps.end() || !use->hits.at(0).isSuccess) continue;
        // The first step at the charmed dancer's position, taken as her performance.
        auto dance = std::ranges::find(live.steps, positionOf(1, 2), &Step::position);
        points += sum(dance->points);
        ++times;
    }
    // Without a charm she'd bring 1000 in each of three elements. An average of 1500 points over
    // 3000 is the half that's expected.
    EXPECT_NEAR(points / times / (kElements * kUsual), 0.5, 0.01);
}

// --- events ---

struct EventSkills : testing::Test, Mayor {
    // Hides the one in `Mayor`: the method runs inside `society.change()`, and the player's
    // changes aren't written to the reply. `call()` still uses the other one.
    void ask(const std::string& method, Arguments arguments = {}) {
        result.clear();
        Call made{master(), player, now, random, result, std::move(arguments)};
        made.society = &society;
        society.change(player, [&] { methods.at(method)(made); });
    }
    // Refers into `result`, so it holds only until the next `ask()`.
    const json::object& started() { return result.at("battle").at("start").as_object(); }
    std::string prepare() {
        ask("pvp/pvp_preparation");
        return textAt(result, "opponent_user");
    }
    static const json::value& landmarkOf(int girl) {
        return master().row("agent", girl)->at("has_landmark");
    }
    // How many times as strong as she is a girl dances, status by status.
    std::vector<double> liftOf(int girl) {
        // Her strength outside any event, which the numbers sent for the battle are divided by.
        const Strength plain =
            Strength::ofAgent(*player.find("agents", Player::agentId(girl)), player, master());
        for (const json::value& value : started().at("teams").at(0).at("agents").as_array()) {
            const json::object& one = value.get_object();
            if (one.at("chara_id") != girl) continue;
            std::vector<double> lift;
            auto add = [&](const json::object& record, const char* key) {
                // The length so far is the index of the status, so the keys below must come in the
                // order of `Status`. Rounding to two decimals takes out what whole numbers lose,
                // so 1.498 becomes 1.5 and can be compared exactly.
                lift.push_back(std::round(100.0 * numberAt(record, key) / plain[lift.size()]) /
                               100);
            };
            for (const char* key : kElementNames) add(one.at("attack").as_object(), key);
            for (const char* key : {"gdp", "charm", "concentration", "speed", "guts"})
                add(one, key);
            return lift;
        }
        // A girl who isn't in the team gives an empty list, which equals none of those expected.
        return {};
    }
};

TEST_F(EventSkills, HoldInTheirEventAlone) {
    const std::vector<double> plain(kStatuses, 1), all(kStatuses, 1.5);
    std::vector<double> wit = plain;
    wit[Wit] = 1.5;

    // Each kind of battle is started in turn and read before the next one replaces the reply. A
    // skill has to show in its own kind and leave the others at 1.
    become("growing");
    ask("battle/start", {"-1", "0", "0"});
    EXPECT_EQ(liftOf(10001), plain);

    Call finding{master(), player, now, random, result, {}};
    finding.society = &society;
    player.change([&] { findRaid(finding, 201); });
    // The id is copied into the arguments before `ask()` clears the result it comes from.
    ask("battle/raid_start", {textAt(result.at("marshaling").at("raid").as_object(), "raid_id")});
    EXPECT_EQ(liftOf(10009), all);
    EXPECT_EQ(liftOf(10001), plain);
    EXPECT_EQ(started().at("stage").at("enemy_equip").at(0), landmarkOf(10024));

    const std::string uid = prepare();
    ask("battle/pvp_start", {uid, "0"});
    EXPECT_EQ(liftOf(10025), wit);
    EXPECT_EQ(liftOf(10009), plain);
    EXPECT_EQ(started().at("stage").at("enemy_equip").at(4),
              landmarkOf(society.neighbours().at(uid).favourite));
}

TEST_F(EventSkills, DoWhatTheirTextsSayWhileTheyLast) {
    // What the texts call a power, with the statuses it must raise. The others have to stay as
    // they are.
    const std::map<std::string, std::set<int>> named{
        {"すべての力", {Farming, Industry, Commerce, Gdp, Wit, Calm, Appeal, Stamina}},
        {"会心", {Wit}},
        {"集客", {Appeal}}};
    for (const json::value& value : master().rows("event_skill")) {
        const json::object& row = value.get_object();
        const std::string text = textAt(row, "text");
        SCOPED_TRACE(text);
        std::smatch promise;
        // Takes the power and the factor out of the text: "、会心が1.5倍" means that `Wit` goes from
        // 1000 to 1500.
        ASSERT_TRUE(std::regex_search(text, promise, std::regex("、(.+)が([0-9.]+)倍")));
        const auto first = numberAt<std::int64_t>(row, "begin_time"),
                   last = numberAt<std::int64_t>(row, "end_time");
        // Both ends of the period still count, so the seconds just outside it are tried as well.
        for (std::int64_t when : {first - 1, first, last, last + 1}) {
            // A lone dancer is placed in the middle, at index 2.
            Team team = Dancers::lineUp({Dancer{.character = numberAt(row, "agent_id")}});
            team[2]->strength.fill(kUsual);
            Dancers::addEventSkills(team, master(), Dancers::Event(numberAt(row, "target")), when);
            for (int status = 0; status < kStatuses; ++status) {
                const bool isRaised =
                    first <= when && when <= last && named.at(promise[1]).contains(status);
                EXPECT_EQ(team[2]->strength[status],
                          isRaised ? std::stod(promise[2]) * kUsual : kUsual);
            }
        }
    }
}

TEST_F(EventSkills, AWinPaysMoreVersusPointsToASoreLoser) {
    constexpr int kSajika = 10008;
    become("contender");
    player.give(kSajika, 1, now);
    player.edit("agents", Player::agentId(kSajika))["awaken"] = 2;
    TeamMembers members{"a10001", "a10002", "a10003", "a10004", "a10005"};
    auto points = [&] { return numberAt(*player.find("pvps", "1"), "pvp_point"); };
    // First the usual team, then the same one with her in its first place, whose wins must pay a
    // tenth more.
    for (int percent : {100, 110}) {
        if (percent == 110) members[0] = Player::agentId(kSajika);
        formTeam(player, 3, members);
        std::set<bool> outcomes;
        // Goes on until there has been both a win and a loss, for at most 100 lives.
        for (int lives = 0; lives < 100 && outcomes.size() < 2; ++lives) {
            now += 24 * 60 * 60;  // with free lives
            const std::string uid = prepare();
            ask("battle/pvp_start", {uid, "0"});
            // Read after the start and before the end, so that only what the end pays is measured.
            const int before = points();
            ask("pvp/pvp_end", {player.uid(), uid, "1"});
            const json::object& log = result.at("pvp_logs").as_object();
            const bool isWon = numberAt(log, "is_win") == 1;
            const int rank = numberAt(log, "before_atk_pvp_rank");
            // Takes the first row whose upper limit reaches the rank, which relies on the rows
            // rising by rank. The rank is the one from before this battle.
            auto rule =
                std::ranges::find_if(master().rows("pvp_point"), [&](const json::value& row) {
                    return rank <= row.at("rank_range_max").to_number<int>();
                });
            const int usual = rule->at(isWon ? "win_point" : "lose_point").to_number<int>();
            // Whole numbers, rounded down: 15 usual points become 16. A loss pays the usual with
            // or without her.
            EXPECT_EQ(points() - before, isWon ? usual * percent / 100 : usual);
            outcomes.insert(isWon);
        }
        EXPECT_EQ(outcomes.size(), 2u);
    }
}

}  // namespace
