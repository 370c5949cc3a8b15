// The raids that the player can see.
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/Methods.h"

namespace world {
namespace {

enum State { Alive, TimeOver, Dead };

// From what the server keeps of a raid: who found which boss when, and how it goes.
json::value describe(const json::object& raid, const Call& call) {
    const json::object& boss = *call.master.row("raid_boss", raid.at("boss").to_number<int>());
    auto found = raid.at("found").to_number<std::int64_t>();
    std::int64_t end = found + boss.at("battle_time").to_number<int>();
    int damage = raid.at("damage").to_number<int>(), most = boss.at("gdp_max").to_number<int>();
    State state = damage >= most ? Dead : call.now > end ? TimeOver : Alive;
    return {{"raid", json::object{{"raid_id", raid.at("raid_id")},
                                  {"boss_id", std::to_string(boss.at("ID").to_number<int>())},
                                  {"uid", raid.at("finder")},
                                  {"start_time", found},
                                  {"end_time", end},
                                  {"damage", damage},
                                  {"max_hp", most},
                                  {"assist_time", 0},
                                  {"state", static_cast<int>(state)}}},
            {"owner_uid", raid.at("finder")},
            {"name", raid.at("finder_name")},
            {"battle_count", raid.at("lives_left")},
            {"my_state", raid.at("has_joined")},
            {"share_with", raid.at("shared_with")},
            {"assist_with", 0}};
}

}  // namespace

void addRaids(Methods& methods) {
    methods["raid/info_all"] = [](Call& call) {
        json::array list;
        if (const json::value* raids = call.player.own().if_contains("raids")) {
            for (const json::value& raid : raids->as_array())
                list.push_back(describe(raid.as_object(), call));
        }
        const json::object* event =
            call.master.rowAt(call.now, "raid_campaign", "begin_time", "end_time");
        call.result["info_all"] = {{"info", std::move(list)},
                                   {"union", ""},
                                   {"event_end_time", event ? event->at("end_time") : 0}};
    };
}

}  // namespace world
