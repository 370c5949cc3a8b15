// The world live. No season is held here: these tell where the player's guild would stand.
#include "server/core/Player.h"
#include "server/Methods.h"
#include "server/social/Society.h"

namespace world {
namespace {

const Guild* guildOf(const Call& call) {
    return call.society->guildOf(call.player.uid());
}

// Without a guild the answer keeps its shape: union_id is then an empty string, not null. Only the
// entry depends on who asks.
void sendState(Call& call) {
    const Guild* guild = guildOf(call);
    call.result["gvg"] = {
        {"side", 1},
        {"state", {{"gvg_id", "1"}, {"data_id", 1}, {"phase_num", 0}}},
        {"entry", {{"world_id", call.society->world()}, {"union_id", guild ? guild->id : ""}}}};
}

// The three lists run in parallel, with one element each for the player's guild or none at all. No
// opponent is ever added.
void sendTopView(Call& call) {
    json::array ids, names, sizes;
    if (const Guild* guild = guildOf(call)) {
        ids.emplace_back(guild->id);
        names.emplace_back(guild->name);
        sizes.emplace_back(guild->members.size());
    }
    // The number of ids serves as the state: 0 for a player without a guild, 1 for a member.
    json::object top{{"entry_state", ids.size()},
                     {"vs_union_ids", ids},
                     {"group_names", names},
                     {"group_member_cnt", sizes}};
    call.result["gvg"] = json::object{{"top", top}};
}

void sendSpotView(Call& call) {
    // The spot is the number that the client sent, handed back with nobody on it.
    json::object spot{{"current_spot", call.number(0)}, {"side", 1}, {"agent_ids", json::array()}};
    call.result["gvg"].emplace_object()["spots"].emplace_array().push_back(spot);
}

}  // namespace

void addWorldLive(Methods& methods) {
    methods["gvg/state"] = sendState;
    methods["gvg/topview"] = sendTopView;
    methods["gvg/spotview"] = sendSpotView;
}

}  // namespace world
