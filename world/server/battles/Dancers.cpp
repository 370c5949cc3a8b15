/*
 * Turns table rows and player records into dancers with looks, skills and strength, and sets them
 * in the places of a team. Girls of the "agent" table go through ofGirl, which leaves strength for
 * its caller to fill in by a rule of its own. Teams made up from the tables are listed by
 * importance and then placed by lineUp, while a player's team keeps its stored places. Event
 * skills have to come after all that, as they change strengths that are already there.
 */
#include "server/battles/Dancers.h"

#include <algorithm>

#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/core/Permission.h"
#include "server/core/Player.h"
#include "server/social/Society.h"

namespace world::Dancers {
namespace {

constexpr const char* kRivalsSkin = "1005";

// Skills and the awakenings they need are two lists matched by index. With "skill_lv" 0, 0, 2 and
// one awakening, she gets the first two skills and not the third.
Dancer ofGirl(const Master& master, const json::object& girl, int level, int awakenings) {
    Dancer dancer{.character = numberAt(girl, "ID"),
                  .agent = Player::agentId(numberAt(girl, "ID")),
                  .name = textAt(girl, "name"),
                  .figure = textAt(girl, "spine_id"),
                  .skin = textAt(girl, "skin_id"),
                  .level = level,
                  .awakenings = awakenings};
    const json::array &skills = listAt(girl, "skill_id"), &from = listAt(girl, "skill_lv");
    // Stops at the end of the shorter list, so a skill without a needed awakening is left out.
    for (size_t i = 0; i < skills.size() && i < from.size(); ++i) {
        const json::object* row = master.row("skill", skills[i].to_number<int>());
        if (row && awakenings >= from[i].to_number<int>()) dancer.skills.emplace_back(*row);
    }
    return dancer;
}

// By each part of an event's skill, whose values are what it adds.
void raise(Strength& strength, const json::object& eventSkill) {
    // The length of "handle" sets the number of parts. The other columns must be as long, or at()
    // throws.
    auto at = [&](const char* column, size_t part) {
        return listAt(eventSkill, column).at(part).to_number<int>();
    };
    for (size_t part = 0; part < listAt(eventSkill, "handle").size(); ++part) {
        Skill skill;
        skill.handle = static_cast<Handle>(at("handle", part));
        skill.state = at("state", part);
        // The row has only what comes on top of 100: its 20 makes a skill of 120.
        skill.value = 100 + at("value", part);
        skill.applyTo(strength);
    }
}

}  // namespace

// Places match the indices of the stored list, so a gap stays where it is. Without a record of
// that number, the team comes back with all its places empty.
Team ofPlayer(const Player& player, const Master& master, int team) {
    const json::object* record = player.find("teams", std::to_string(team));
    Team dancers;
    if (!record) return dancers;
    const json::array& members = record->at("agent_ids").at("from1").as_array();
    for (size_t place = 0; place < dancers.size() && place < members.size(); ++place) {
        const json::object* agent = player.find("agents", members[place].as_string());
        const json::object* girl =
            agent ? master.row("agent", numberAt(*agent, "data_id")) : nullptr;
        // An empty place, or an agent without a row in the table, must not move the others up.
        if (!girl) continue;
        dancers[place] =
            ofGirl(master, *girl, numberAt(*agent, "level"), numberAt(*agent, "awaken"));
        dancers[place]->strength = Strength::ofAgent(*agent, player, master);
    }
    return dancers;
}

Team ofBeginner(const Master& master) {
    std::vector<Dancer> dancers;
    for (const json::value& gift : master.rows("firstitems")) {
        const json::object* girl = master.row("agent", gift.at("item_id").to_number<int>());
        if (!girl) continue;
        // The reference holds only until the next emplace_back, which may move the dancers
        // elsewhere.
        Strength& strength = dancers.emplace_back(ofGirl(master, *girl, 1, 0)).strength;
        strength = Strength::ofGirl(*girl, 1, 0);
        strength.addBuilding(master.need("equip", numberAt(*girl, "has_landmark")));
    }
    return lineUp(std::move(dancers));
}

int powerOfTeam(const Neighbour& mayor) {
    return mayor.power / 3;
}

// Picks the girls by arithmetic from the favourite, so the same mayor has the same team each time,
// then scales them until their strength fits her power.
Team ofNeighbour(const Master& master, const Neighbour& mayor) {
    constexpr int kFirstGirl = 10001, kGirls = 30, kToTheNextFriend = 7;
    constexpr std::int64_t kMostPercent = 2000;
    std::vector<Dancer> dancers;
    std::int64_t power = 0;
    int open = 0;  // of the places in her team
    for (int place = 1; place <= kPlaces; ++place)
        open += !lacksPermission(mayor.level, master, "team/pos" + std::to_string(place));
    for (int i = 0; i < open; ++i) {
        // Counts on in steps of 7 and wraps within the 30 ids. Favourite 10028 brings 10005,
        // 10012, 10019 and 10026. As 7 and 30 share no divisor, no girl comes twice in one team.
        int id = kFirstGirl + (mayor.favourite - kFirstGirl + i * kToTheNextFriend) % kGirls;
        const json::object& girl = master.need("agent", id);
        Dancer& dancer = dancers.emplace_back(ofGirl(master, girl, mayor.level, 0));
        dancer.agent.clear();
        dancer.skin = kRivalsSkin;
        dancer.strength = Strength::ofGirl(girl, mayor.level, 0);
        power += dancer.strength.power(0);
    }
    // A mayor's power of 9000 gives her team 3000. If the girls have 2000 by themselves, each
    // status is taken at 150 percent. The product is made in 64 bits, and the limit lets nobody
    // grow beyond twenty times her own status.
    auto percent =
        static_cast<int>(std::min(powerOfTeam(mayor) * std::int64_t{100} / power, kMostPercent));
    for (Dancer& dancer : dancers) {
        // Rounding down could leave a small status at 0, so 1 is the least.
        for (int& status : dancer.strength) status = std::max(status * percent / 100, 1);
    }
    return lineUp(std::move(dancers));
}

json::array buildingsOf(const Dancer& rival, const Master& master) {
    const json::object* stage = nullptr;  // the last whose boss isn't above her
    for (const json::value& row : master.rows("map")) {
        const json::object& boss = master.need("battle_enemy", row.at("boss_id").to_number<int>());
        // The first row is taken whatever its boss, so a rival below every boss still has a stage.
        // With bosses of level 5, 10 and 20, a rival of level 12 gets the second.
        if (!stage || numberAt(boss, "level") <= rival.level) stage = row.if_object();
    }
    // A copy, as the landmark is written into it and the table must stay as it is.
    json::array buildings = listAt(*stage, "enemy_equip");
    if (const json::object* girl = master.row("agent", rival.character))
        buildings.at(0) = girl->at("has_landmark");
    return buildings;
}

// Changes strengths in place, so a second call for the same team would raise them again. Several
// rows for one girl are applied one after the other.
void addEventSkills(Team& team, const Master& master, Event event, std::int64_t now) {
    for (const json::value& value : master.rows("event_skill")) {
        const json::object& row = value.get_object();
        if (numberAt(row, "target") != static_cast<int>(event) ||
            !Master::holds(row, now, "begin_time", "end_time"))
            continue;
        for (std::optional<Dancer>& dancer : team) {
            if (dancer && dancer->character == numberAt(row, "agent_id"))
                raise(dancer->strength, row);
        }
    }
}

Dancer ofEnemy(const Master& master, const json::object& enemy) {
    Dancer dancer{.character = numberAt(enemy, "chara_id"),
                  .name = textAt(enemy, "name"),
                  .level = numberAt(enemy, "level"),
                  .awakenings = numberAt(enemy, "awake_level"),
                  .strength = Strength::ofEnemy(enemy)};
    // An enemy who is also a girl of the "agent" table borrows her figure. For others one graphic
    // id serves as both figure and skin.
    if (const json::object* girl = master.row("agent", dancer.character)) {
        dancer.figure = textAt(*girl, "spine_id");
        dancer.skin = kRivalsSkin;
    } else {
        dancer.figure = dancer.skin = std::to_string(numberAt(enemy, "gra_id"));
    }
    for (const json::value& skill : listAt(enemy, "skill")) {
        const json::object* row = master.row("skill", skill.at("id").to_number<int>());
        // The turn comes from the enemy's own entry, so two enemies can start the same skill at
        // different times.
        if (row) dancer.skills.emplace_back(*row).firstTurn = skill.at("turn").to_number<int>();
    }
    return dancer;
}

Team lineUp(std::vector<Dancer> dancers) {
    constexpr int kFromTheCentre[kPlaces] = {2, 1, 3, 0, 4};
    Team team;
    // Three dancers take places 2, 1 and 3 and leave both ends empty. Those beyond the size of the
    // team are dropped.
    for (size_t i = 0; i < dancers.size() && i < team.size(); ++i)
        team[kFromTheCentre[i]] = std::move(dancers[i]);
    return team;
}

}  // namespace world::Dancers
