/*
 * Looks up girls and changes what they wear, for the methods that handle them. A building's link
 * is kept at both ends: the girl's record lists the ids by slot, and each building's record names
 * its wearer. wearBuildings() therefore compares the wanted slots with the present ones, checks
 * each difference, and only then writes both ends and has the strength reckoned again.
 */
#include "server/girls/Girl.h"

#include <algorithm>

#include "server/battles/Rows.h"
#include "server/battles/Teams.h"
#include "server/core/Master.h"
#include "server/core/Permission.h"
#include "server/core/Player.h"

namespace world {
namespace {

constexpr int kNoSuchGirl = 11003, kNoSuchBuilding = 13001, kWorn = 13002, kLandmark = 13005,
              kRankTooHigh = 13006;

void checkWearable(const Call& call, const std::string& agent, const std::string& id) {
    const json::object* building = call.player.find("equips", id);
    const json::object* row =
        building ? call.master.row("equip", numberAt(*building, "data_id")) : nullptr;
    // Covers two cases: the player has no such building, or the master data has no row for it.
    if (!row) throw Refusal{kNoSuchBuilding};
    if (numberAt(*row, "landmark_for") != 0) throw Refusal{kLandmark};
    std::string_view wearer = building->at("attach_to").at(0).as_string();
    // A building that she already wears may move to another slot, whatever its rank.
    if (wearer == agent) return;
    if (!wearer.empty()) throw Refusal{kWorn};
    if (numberAt(*row, "equip_rank") > numberAt(call.player.pc(), "level"))
        throw Refusal{kRankTooHigh};
}

}  // namespace

const json::object& girlOf(const Call& call, const std::string& agent) {
    const json::object* girl = call.player.find("agents", agent);
    if (!girl) throw Refusal{kNoSuchGirl};
    return *girl;
}

void reckonAnew(Call& call) {
    reckonStrength(call.player, call.master);
}

void needPermission(const Call& call, const std::string& permission, int refusal) {
    if (lacksPermission(call.player, call.master, permission)) throw Refusal{refusal};
}

Buildings buildingsOf(const json::object& girl) {
    Buildings buildings;
    const json::array& ids = listAt(girl, "equip_ids");
    // A shorter list leaves the remaining slots empty, and entries beyond the ninth are ignored.
    for (size_t slot = 0; slot < std::min(ids.size(), buildings.size()); ++slot)
        buildings[slot] = ids[slot].as_string();
    return buildings;
}

void wearBuildings(Call& call, const std::string& agent, const Buildings& buildings) {
    const Buildings before = buildingsOf(girlOf(call, agent));
    // All checks are done before the first edit, so a refused call leaves girl and buildings
    // untouched. Slots that stay the same aren't checked again.
    for (size_t slot = 0; slot < buildings.size(); ++slot) {
        const std::string& id = buildings[slot];
        if (id == before[slot]) continue;
        // Reached only if this slot differs, so callers pass the landmark along unchanged;
        // emptying it is refused as well.
        if (slot == Player::kLandmarkSlot) throw Refusal{kLandmark};
        if (id.empty()) continue;
        checkWearable(call, agent, id);
        // Counts over all slots, since the second mention may be in a slot that hasn't changed.
        if (std::ranges::count(buildings, id) > 1) throw Refusal{kWorn};
    }

    auto attach = [&](const Buildings& all, const std::string& wearer) {
        for (const std::string& id : all) {
            if (!id.empty()) call.player.edit("equips", id)["attach_to"] = json::array{wearer};
        }
    };
    // Take off first, then put on. A building in both sets loses its wearer for a moment and gets
    // her back; the other way round it would end up listed by her but worn by nobody.
    attach(before, "");
    attach(buildings, agent);
    call.player.edit("agents", agent)["equip_ids"] =
        json::array(buildings.begin(), buildings.end());
    reckonAnew(call);
}

}  // namespace world
