/*
 * Turns a finished live into the JSON that clients play back, and works out how long that takes.
 * Each step becomes one record, stamped with the time at which it is due, which is the sum of what
 * millisecondsOf gives for the steps before it. The length from seconds is built on the same sum,
 * so the two agree as long as both use millisecondsOf. The teams have to be those the live was
 * fought with, because steps name dancers only by position.
 */
#include "server/battles/live/Replay.h"

#include <algorithm>

#include "server/battles/Rows.h"

namespace world::Replay {
namespace {

// Each action's record, and how long it takes to show, as measured at 30 frames a second. The
// start, the guests and the end have time for what a client starts and doesn't wait for.
constexpr struct {
    // The entries are looked up by Step::Action, so they must stand in the order of that enum.
    int phase;
    const char* name;
    int milliseconds;
} kActions[] = {
    {1, "battle_start", 2000},  {1, "passive_param", 150}, {2, "passive_visitor", 150},
    {2, "add_visitor", 1100},   {3, "skill_agent", 150},   {4, "attack_agent", 780},
    {5, "attack_after", 150},   {6, "attack_team", 150},   {6, "skill_turn_less", 150},
    {7, "attack_result", 4950}, {8, "turn_end", 150},      {9, "passive_end", 150},
    {9, "battle_end", 4200},
};
// Catches an entry too few or too many, but not two that have changed places.
static_assert(std::size(kActions) == Step::End + 1);
constexpr int kPopUps = 1000, kSharedMotion = 1950, kOwnMotion = 2650, kEachTarget = 70;

// Reads the skill's row, so it is for steps that have a skill. In millisecondsOf a successful hit
// makes sure of that.
bool isOwn(const Skill& skill) {
    return skill.row->contains("voice_id");
}

// What goes on after the motion, and would be cut short by the next record.
int afterEffectOf(const Step& step) {
    constexpr int kRemoval = 2000, kTurning = 1000, kWalk = 1500, kEachWalker = 34;
    switch (step.skill.handle) {
        case Handle::Remove:
            return kRemoval;
        case Handle::TurnGuests:
            return kTurning;
        case Handle::TakeGuests:  // they set off one by one
            // The first hit's only buff holds the number of townespeople, put there by
            // Casting::takeGuests. For 20 of them this is 680 + 1500 = 2180.
            return kEachWalker * step.hits.front().buffs.front().skill.value + kWalk;
        default:
            return 0;
    }
}

int millisecondsOf(const Step& step) {
    int time = kActions[step.action].milliseconds;
    // Reward passives get no time for pop-ups.
    if (!step.passives.empty() && step.action != Step::RewardPassives) time += kPopUps;
    // Also true without any hits, so steps other than skills end here. A skill that everybody
    // resisted shows no motion and takes only its record's time.
    if (std::ranges::none_of(step.hits, &Step::Hit::isSuccess)) return time;
    // A shared skill with three targets takes 150 + 1950 + 210 = 2310. Those who resisted count as
    // targets too.
    return time + (isOwn(step.skill) ? kOwnMotion : kSharedMotion) +
           kEachTarget * static_cast<int>(step.hits.size()) + afterEffectOf(step);
}

// Reads the first kElements numbers, so it also serves for a Strength, which begins with the
// elements.
json::object byElement(const int* values) {
    json::object record;
    for (int i = 0; i < kElements; ++i) record[kElementNames[i]] = values[i];
    return record;
}

json::array bySide(const BySide<Elements>& values) {
    return {byElement(values[0].data()), byElement(values[1].data())};
}

json::array bySide(const BySide<int>& values) {
    return {values[0], values[1]};
}

// Shows her strength as she came, without passives, because Simulation changes only its own
// copies. The keys are the clients' words, not Status names: Appeal goes out as speed and Wit as
// charm.
json::object dancerOf(const Dancer& dancer, int position) {
    return {{"position_id", position},
            {"chara_id", dancer.character},
            {"agent_id", dancer.agent},
            {"name", dancer.name},
            {"level", dancer.level},
            {"awake_level", dancer.awakenings},
            {"attack", byElement(dancer.strength.data())},
            {"gdp", dancer.strength[Gdp]},
            {"speed", dancer.strength[Appeal]},
            {"guts", dancer.strength[Stamina]},
            {"charm", dancer.strength[Wit]},
            {"concentration", dancer.strength[Calm]},
            {"spine_id", dancer.figure},
            {"skin_id", dancer.skin}};
}

// --- skills ---

json::object buffOf(const Buff& buff) {
    // The count of taken guests passes through here as well. It lasts on nobody, so its turn is 0.
    const Skill& skill = buff.skill;
    return {{"buff_type", skill.look},
            {"handle", static_cast<int>(skill.handle)},
            {"state", skill.state},
            {"value", skill.value},
            {"turn", buff.turnsLeft},
            {"phase", kActions[Step::SkillUse].phase},
            {"calc_type", numberAt(*skill.row, "calc_type")},
            {"priority", skill.look}};
}

// A shared skill has one of her six calls. The crowd borrows the secretary's voice.
std::string voiceOf(const Skill& skill, const Dancer& user) {
    constexpr int kFirstCall = 18, kCalls = 6;
    // A skill of her own names its voice in its row, so the rest is for shared skills only.
    if (isOwn(skill)) return textAt(*skill.row, "voice_id");
    return "16_" + (user.figure.starts_with('0') ? user.figure : "1001") + "_00" +
           std::to_string(kFirstCall + numberAt(*skill.row, "ID") % kCalls);
}

json::array skillsOf(const Step& step, const BySide<Team>& teams) {
    // The other actions have no user whose position could be looked up below.
    if (step.action != Step::SkillUse) return {};
    json::array targets;
    for (const Step::Hit& hit : step.hits) {
        json::array buffs;
        for (const Buff& buff : hit.buffs) buffs.push_back(buffOf(buff));
        targets.push_back(json::object{{"position_id", hit.target},
                                       {"is_success", hit.isSuccess ? 1 : 0},
                                       {"buffs", std::move(buffs)}});
    }
    const Skill& skill = step.skill;
    // Undoes positionOf: 23 is side 1, place 2. The place is filled, since only dancers who are
    // there can use a skill.
    const Dancer& user = *teams[step.position / 10 - 1][step.position % 10 - 1];
    json::array skills;
    skills.push_back(
        json::object{{"skill_id", skill.row->at("ID")},
                     {"target", std::move(targets)},
                     {"diff", json::object{{"visitor", byElement(step.guestChange.data())},
                                           {"hp", bySide(step.barChange)}}},
                     {"motion_id", skill.row->at("motion_id")},
                     {"voice_id", voiceOf(skill, user)},
                     {"buff_type", skill.look},
                     {"handle", static_cast<int>(skill.handle)},
                     {"state", skill.state},
                     {"is_debuff", 0},
                     {"btl_log_text", skill.row->at("btl_log_text")}});
    return skills;
}

// By their owners.
json::array passivesOf(const Step& step) {
    json::array owners;
    for (const auto& [position, skill] : step.passives) {
        // Compares with the last owner only, which is enough because Simulation lists each
        // dancer's passives in a row.
        if (owners.empty() || owners.back().at("position_id") != position)
            owners.push_back(json::object{{"position_id", position}, {"skill_1", json::array()}});
        owners.back().at("skill_1").as_array().push_back(
            json::object{{"skill_id", skill.row->at("ID")},
                         {"state", skill.state},
                         {"btl_log_text", skill.row->at("btl_log_text")}});
    }
    return owners;
}

// --- records ---

json::object recordOf(const Step& step, const BySide<int>& capacity, const BySide<Team>& teams,
                      int due) {
    // All actions give the same set of keys; what a step doesn't use goes out with its default.
    json::object points = byElement(step.points.data());
    points["special"] = step.greatPoints;
    json::array buffed;
    for (int position : step.stillBuffed) buffed.push_back(json::object{{"position_id", position}});
    return {{"turn", step.turn},
            {"phase", kActions[step.action].phase},
            {"action", kActions[step.action].name},
            {"pass_time", due / 1000.0},
            {"position_id", step.position},
            {"gdp_bar", bySide(step.bars)},
            {"visitor_capacity", bySide(capacity)},
            {"display_visitor", byElement(step.shown.data())},
            {"passive_skill", passivesOf(step)},
            {"skill", skillsOf(step, teams)},
            {"performance", json::object{{"point", std::move(points)},
                                         {"special_type", kElementNames[step.greatElement]},
                                         {"is_debuff", step.isAsleep ? 1 : 0}}},
            {"agent", std::move(buffed)},
            {"sum_attack", bySide(step.sums)},
            {"separate_visitor", bySide(step.won)},
            {"display_separate_visitor", bySide(step.shownWon)}};
}

}  // namespace

int seconds(const Live& live) {
    int time = 0;
    for (const Step& step : live.steps) time += millisecondsOf(step);
    // Rounded up to whole seconds, so that the time is never too short: 12001 milliseconds are 13
    // seconds, 12000 are 12.
    return (time + 999) / 1000;
}

json::array teams(const BySide<Team>& teams) {
    // Stands in for an empty place, so that each side has kPlaces entries and position_id still
    // follows the place.
    static const Dancer nobody{.level = 0};
    json::array sides;
    for (int side = 0; side < kSides; ++side) {
        json::array dancers;
        for (int place = 0; place < kPlaces; ++place) {
            const std::optional<Dancer>& dancer = teams[side][place];
            dancers.push_back(dancerOf(dancer ? *dancer : nobody, positionOf(side, place)));
        }
        sides.push_back(json::object{{"team_id", side + 1}, {"agents", std::move(dancers)}});
    }
    return sides;
}

json::array process(const Live& live, const BySide<Team>& teams) {
    json::array records;
    BySide<int> capacity{};
    int due = 0;
    for (const Step& step : live.steps) {
        // Only Begin and Passives come this early in the enum, and both are noted with full bars,
        // so their bars are the capacity. The second replaces the first, as passives may have
        // changed it; later steps keep that value.
        if (step.action <= Step::Passives) capacity = step.bars;
        // Stamped before its own time is added, so a record is due when the one before it has been
        // shown.
        records.push_back(recordOf(step, capacity, teams, due));
        due += millisecondsOf(step);
    }
    // Without a record that waits for them, the winners would have no time to cheer.
    json::object last = recordOf(live.steps.back(), capacity, teams, due);
    last["phase"] = 0;
    last["action"] = "";
    records.push_back(std::move(last));
    return records;
}

}  // namespace world::Replay
