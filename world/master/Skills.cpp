/*
 * Turns named effects into finished rows for the skill table. The constructor files the effects by
 * name, sends each shared skill through make() and keeps its ID in the active or the passive list.
 * From then on the object is only read: make() builds further rows to order, and the two lists
 * hand out shared IDs. An effect that isn't known, or a list left empty, throws.
 */
#include "master/Skills.h"

#include <algorithm>
#include <stdexcept>

namespace world {
namespace {

constexpr int kHerself = 1, kHerTeam = 10, kOtherTeam = 20, kTeamSize = 5;

const std::map<int, const char*> kStates = {
    {1, "農業"},
    {2, "工業"},
    {3, "商業"},
    {4, "農業と工業"},
    {7, "農業・工業・商業"},
    {9, "集客"},
    {10, "耐久"},
    {11, "会心"},
    {12, "精神"},
    {19, "集客・耐久・会心・精神"},
    {31, "スキル発動確率"},
};

// These handles multiply something, so that 100 leaves it as it is; the others take a share.
bool isFactor(int handle) {
    return handle == 1 || handle == 10 || (handle >= 13 && handle <= 17);
}

// make() calls this after a great skill has been widened, so the text names those it really
// reaches.
std::string whoOf(int target, int count) {
    if (target == kHerself) return "自分";
    if (target == kHerTeam && count == kTeamSize) return "チーム全員";
    return (target == kHerTeam ? "味方" : "相手") + std::to_string(count) + "人";
}

std::string filled(std::string text, const std::map<std::string, std::string>& words) {
    for (const auto& [place, word] : words) {
        // Only the first occurrence of a place is filled; a place the text doesn't have is passed
        // over.
        if (size_t at = text.find(place); at != text.npos) text.replace(at, place.size(), word);
    }
    return text;
}

}  // namespace

Skills::Skills(Tables& tables) {
    // The effects must be filed first, because make() looks them up for each row below.
    for (const json::value& effect : tables.take("effects"))
        mEffects[text(effect, "name")] = effect;
    for (const json::value& row : tables.take("skill")) {
        // A blank cell leaves no member in its row, so a skill without a motion lacks the key
        // altogether.
        bool isActive = row.as_object().contains("motion");
        (isActive ? mActive : mPassive).push_back(number(row, "ID"));
        tables.add("skill", make({number(row, "ID"), text(row, "name"), text(row, "effect"),
                                  isActive ? "12_0000_" + fourDigits(number(row, "motion")) : ""}));
    }
    // active() and passive() take a remainder by these sizes, so neither may be zero.
    if (mActive.empty() || mPassive.empty())
        throw std::runtime_error("skill.csv needs one with a motion and one without");
}

json::object Skills::make(const Order& order) const {
    auto found = mEffects.find(order.effect);
    if (found == mEffects.end())
        throw std::runtime_error("effects.csv has no " + order.effect + ", which skill " +
                                 std::to_string(order.id) + " needs");
    const json::value& effect = found->second;
    int handle = number(effect, "handle"), state = number(effect, "state");
    int target = number(effect, "target"), count = number(effect, "count");
    int turns = number(effect, "turns");
    // 20 percent at strength 100 stays 20, and a great one gets 20 * 140 / 100 = 28. Dividing last
    // keeps the fraction from being lost too early.
    int percent = number(effect, "percent") * (order.strength + (order.isGreat ? 40 : 0)) / 100;
    if (order.isGreat && target == kHerself) {
        target = kHerTeam;
        count = kTeamSize;
    } else if (order.isGreat && (target == kHerTeam || target == kOtherTeam)) {
        count = std::min(count + 1, kTeamSize);
    }

    auto what = kStates.find(state);
    const std::map<std::string, std::string> words = {
        {"{who}", whoOf(target, count)},
        {"{what}", what == kStates.end() ? "" : what->second},
        {"{n}", std::to_string(std::abs(percent))},
        {"{turns}", std::to_string(turns) + "ターンの間、"}};
    // The constructor puts this prefix before the motion of shared skills, and it alone sets them
    // apart here: they get a ratio of 20 instead of 35.
    bool isPassive = order.motion.empty(), isShared = order.motion.starts_with("12_0000");
    // With 28 percent the value is 128 for a factor and 28 for the others, while the message shows
    // 28 either way and never a minus sign.
    return {{"ID", order.id},
            {"name", order.name},
            {"message", filled(text(effect, "message"), words)},
            {"start_timing", order.isGreat ? 2 : 1},
            {"restart_timing", 3},
            {"battle_type", 0},
            {"exec_ratio", isPassive  ? 100
                           : isShared ? 20
                                      : 35},
            {"handle", json::array{handle}},
            {"state", json::array{state}},
            {"value", json::array{isFactor(handle) ? 100 + percent : percent}},
            {"buff_type", json::array{cell(effect, "buff_type")}},
            {"is_passive", isPassive ? 1 : 0},
            {"target", json::array{target}},
            {"target_count", json::array{count}},
            {"turn", turns},
            {"calc_type", 1},
            {"motion_id", order.motion},
            {"btl_log_text", filled(text(effect, "log"), words)}};
}

}  // namespace world
