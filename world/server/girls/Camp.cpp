// What the camp itself asks for: the girls, their new levels, all buildings at once, the favourite.
#include "server/battles/Rewards.h"
#include "server/battles/Rows.h"
#include "server/core/Player.h"
#include "server/girls/Girl.h"

namespace world {
namespace {

// Experience that a girl had to keep counts once the mayor's own level lets it.
void reachLevels(Call& call) {
    // The player's own level is the ceiling: with experience enough for level 12 and a player at
    // level 10, m_level becomes 10, and the rest counts at a later call.
    int limit = numberAt(call.player.pc(), "level");
    for (const json::value& record : call.player.all("agents")) {
        const json::object& girl = record.as_object();
        int before = numberAt(girl, "m_level");
        int reached = std::min(limit, levelReached(call.master, before, numberAt(girl, "exp")));
        // Levels only go up here, and records that stay the same aren't opened for editing.
        if (reached <= before) continue;
        call.player.edit("agents", girl.at("agent_id").as_string())["m_level"] = reached;
    }
}

void listGirls(Call& call) {
    reachLevels(call);
    call.result["agents"] = call.player.all("agents");
}

void confirmLevels(Call& call) {
    for (const json::value& record : call.player.all("agents")) {
        const json::object& girl = record.as_object();
        int reached = numberAt(girl, "m_level");
        // The second half of a level-up: listGirls() raises m_level, and level follows only now. A
        // girl at level 8 with m_level 10 goes to 10.
        if (numberAt(girl, "level") >= reached) continue;
        call.player.edit("agents", girl.at("agent_id").as_string())["level"] = reached;
    }
    // Once, after the loop, since it reckons with all the new levels together.
    reckonAnew(call);
}

void attachAllBuildings(Call& call) {
    Buildings buildings;
    // The girl comes first, then one argument for each slot, so ten in all. An argument without a
    // value leaves its slot empty.
    if (call.arguments.size() != buildings.size() + 1) throw BadRequest("there are nine slots");
    for (size_t slot = 0; slot < buildings.size(); ++slot)
        buildings[slot] = call.arguments[slot + 1].value_or("");
    wearBuildings(call, call.text(0), buildings);
}

void chooseFavourite(Call& call) {
    // Called for its refusal alone: a girl whom the player doesn't have can't be stored as the
    // favourite.
    girlOf(call, call.text(0));
    call.player.editPc()["like_musume"] = call.text(0);
}

}  // namespace

void addCamp(Methods& methods) {
    methods["agent/inventry"] = listGirls;
    methods["agent/level_update"] = confirmLevels;
    methods["agent/attach_all"] = attachAllBuildings;
    methods["agent/favorite"] = chooseFavourite;
}

}  // namespace world
