#include "server/battles/Teams.h"

#include <algorithm>
#include <charconv>
#include <cmath>

#include "server/core/Master.h"
#include "server/core/Player.h"

namespace world {
namespace {

constexpr int kCentre = 3;

// Values of one kind weigh the same, so that their sums are enough.
struct Strength {
    std::int64_t city = 0;  // farming, industry, commerce
    std::int64_t gdp = 0;
    std::int64_t battle = 0;  // the four others
};

std::int64_t numberAt(const json::object& row, std::string_view column) {
    const json::value* value = row.if_contains(column);
    return value ? value->to_number<std::int64_t>() : 0;
}

// Clients reckon the same, in single precision.
std::int64_t grown(const json::object& girl, std::int64_t least, std::int64_t most, int level) {
    auto factor = girl.at("grow_factor").to_number<float>();
    auto range = static_cast<float>(most - least), steps = static_cast<float>(level - 1);
    float value = girl.at("grow_type") == 1
                      ? static_cast<float>(most) - range * std::pow((99 - steps) / 99, factor)
                      : static_cast<float>(least) + range * std::pow(steps / 99, factor);
    return static_cast<std::int64_t>(std::ceil(value));
}

Strength ofHerself(const json::object& girl, int level, int awakenings) {
    const json::object& growth = girl.at("awaken").as_array().at(awakenings).as_object();
    auto value = [&](std::string prefix, const char* name) {
        return grown(girl, numberAt(growth, prefix + "min_" + name),
                     numberAt(growth, prefix + "max_" + name), level);
    };
    return {value("p", "farm") + value("p", "indu") + value("p", "comm"), value("", "gdp"),
            value("i", "off") + value("i", "def") + value("i", "sat") + value("i", "men")};
}

void addBuilding(Strength& strength, const json::object& row) {
    for (const char* column : {"pmin_farm", "pmin_indu", "pmin_comm"})
        strength.city += numberAt(row, column);
    strength.gdp += numberAt(row, "pmin_gdp");
    for (const char* column : {"imin_off", "imin_def", "imin_sat", "imin_men"})
        strength.battle += numberAt(row, column);
}

void addJewel(Strength& strength, const json::object& row) {
    constexpr int kGdp = 4, kLastSingle = 8, kAllOfCity = 12;
    std::int64_t kind = numberAt(row, "category"), power = numberAt(row, "power");
    if (kind > kLastSingle) {
        strength.city += power * (kind == kAllOfCity ? 3 : 2);
    } else {
        (kind < kGdp ? strength.city : kind == kGdp ? strength.gdp : strength.battle) += power;
    }
}

std::int64_t powerOf(const Player& player, const Master& master, const json::object& agent) {
    int awakenings = agent.at("awaken").to_number<int>();
    const json::object* girl = master.row("agent", agent.at("data_id").to_number<int>());
    if (!girl) return 0;
    Strength strength = ofHerself(*girl, agent.at("level").to_number<int>(), awakenings);
    for (const json::value& id : agent.at("equip_ids").as_array()) {
        const json::object* equip = player.find("equips", id.as_string());
        const json::object* row =
            equip ? master.row("equip", numberAt(*equip, "data_id")) : nullptr;
        if (row) addBuilding(strength, *row);
    }
    for (const json::value& id : agent.at("jewel_ids").as_array()) {
        int jewel = 0;
        std::string_view digits = id.as_string();
        std::from_chars(digits.data(), digits.data() + digits.size(), jewel);
        if (const json::object* row = master.row("item", jewel)) addJewel(strength, *row);
    }
    float all = static_cast<float>(strength.gdp) * 0.25f +
                static_cast<float>(strength.city) * 3.f * 0.125f +
                static_cast<float>(strength.battle) * 0.5f;
    return static_cast<std::int64_t>((static_cast<float>(awakenings) * 0.2f + 1.2f) * all);
}

}  // namespace

void formTeam(Player& player, int team, const TeamMembers& members) {
    std::string id = std::to_string(team);
    json::object& record = player.edit("teams", id);
    record["type"] = team;
    record["agent_ids"] = {{"center", kCentre},
                           {"from1", json::array(members.begin(), members.end())}};

    for (const json::value& girl : player.all("agents")) {
        std::string_view agent = girl.at("agent_id").as_string();
        const json::array& joined = girl.at("join_team_ids").as_array();
        bool isMember = std::ranges::count(members, agent) > 0;
        auto found = std::ranges::find(joined, json::value(id));
        if (isMember == (found != joined.end())) continue;
        json::array& teams = player.edit("agents", agent)["join_team_ids"].as_array();
        if (isMember) {
            teams.emplace_back(id);
        } else {
            teams.erase(teams.begin() + (found - joined.begin()));
        }
    }
}

void reckonStrength(Player& player, const Master& master) {
    std::int64_t all = 0;
    for (const json::value& girl : player.all("agents")) {
        std::int64_t power = powerOf(player, master, girl.get_object());
        player.edit("agents", girl.at("agent_id").as_string())["epower"] = power;
        all += power;
    }
    for (const json::value& team : player.all("teams")) {
        std::int64_t power = 0;
        for (const json::value& id : team.at("agent_ids").at("from1").as_array()) {
            const json::object* member = player.find("agents", id.as_string());
            if (member) power += numberAt(*member, "epower");
        }
        player.edit("teams", team.at("team_id").as_string())["epower"] = power;
    }
    player.editPc()["allpower"] = all;
}

}  // namespace world
