/*
 * Keeps the teams and the strength figures in the player's file. Membership is stored twice, in
 * the team's record and with each girl, and forming a team brings both into line. The figures
 * aren't touched by that: they are reckoned separately, girls first and then the sums over them,
 * so that has to run after a change of members.
 */
#include "server/battles/Teams.h"

#include <algorithm>

#include "server/battles/Rows.h"
#include "server/battles/Strength.h"
#include "server/core/Player.h"

namespace world {
namespace {

// Positions count from 1 here, so this is the middle one of five.
constexpr int kCentre = 3;

}  // namespace

void formTeam(Player& player, int team, const TeamMembers& members) {
    std::string id = std::to_string(team);
    json::object& record = player.edit("teams", id);
    record["type"] = team;
    record["agent_ids"] = {{"center", kCentre},
                           {"from1", json::array(members.begin(), members.end())}};

    // Goes through all her girls, not just the new members, as those who have left must lose the
    // team's id.
    for (const json::value& girl : player.all("agents")) {
        std::string_view agent = girl.at("agent_id").as_string();
        const json::array& joined = girl.at("join_team_ids").as_array();
        bool isMember = std::ranges::count(members, agent) > 0;
        auto found = std::ranges::find(joined, json::value(id));
        // Skips a girl whose list already agrees, which also keeps an id from being entered twice.
        if (isMember == (found != joined.end())) continue;
        // With [] her values might move, and `joined` with them.
        json::array& teams = player.edit("agents", agent).at("join_team_ids").as_array();
        if (isMember) {
            teams.emplace_back(id);
        } else {
            // `found` is an iterator of the const view, so only its distance from the beginning is
            // used on the editable array.
            teams.erase(teams.begin() + (found - joined.begin()));
        }
    }
}

void reckonStrength(Player& player, const Master& master) {
    std::int64_t all = 0;
    for (const json::value& girl : player.all("agents")) {
        const json::object& agent = girl.get_object();
        std::int64_t power =
            Strength::ofAgent(agent, player, master).power(numberAt(agent, "awaken"));
        // A reply names only those who have changed.
        if (power != numberAt<std::int64_t>(agent, "epower"))
            player.edit("agents", girl.at("agent_id").as_string())["epower"] = power;
        all += power;
    }
    // Comes after the girls, since it sums up the "epower" stored above. An empty position finds
    // no girl and adds nothing.
    for (const json::value& team : player.all("teams")) {
        std::int64_t power = 0;
        for (const json::value& id : team.at("agent_ids").at("from1").as_array()) {
            const json::object* member = player.find("agents", id.as_string());
            if (member) power += numberAt(*member, "epower");
        }
        player.edit("teams", team.at("team_id").as_string())["epower"] = power;
    }
    // Counts each girl once, whether she is in several teams or in none.
    player.editPc()["allpower"] = all;
}

}  // namespace world
