// The raids that the player can see.
#include "server/battles/Rows.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/Methods.h"

namespace world {
namespace {

constexpr int kNoSuchRaid = 17002;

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

// Those who have danced against the boss; each has done two thirds of what was left.
json::array rankingOf(const json::object& raid) {
    constexpr const char* kNames[] = {"みずたまり", "こはる", "てつのすけ", "ゆず胡椒", "ねこ市長"};
    int dancers = std::min<int>(numberAt(raid, "dancers"), std::size(kNames));
    int left = numberAt(raid, "damage");
    json::array ranking;
    for (int i = 0; i < dancers; ++i) {
        int damage = i + 1 == dancers ? left : left - left / 3;
        left -= damage;
        ranking.push_back(json::object{{"raid_id", raid.at("raid_id")},
                                       {"uid", "u" + std::to_string(200001 + i)},
                                       {"name", kNames[i]},
                                       {"level", 42 - 5 * i},
                                       {"like_musume", Player::agentId(10003 + 2 * i)},
                                       {"attack", dancers - i},
                                       {"damage", damage}});
    }
    return ranking;
}

json::object rewardsOf(int boss, const Master& master) {
    json::array discovers, rankings;
    for (const json::value& row : master.rows("raid_achieve_discover")) {
        if (row.at("raid_boss_id") == boss) discovers.push_back(row);
    }
    for (const json::value& value : master.rows("raid_achieve_ranking")) {
        const json::object& row = value.get_object();
        if (numberAt(row, "raid_boss_id_min") <= boss && boss <= numberAt(row, "raid_boss_id_max"))
            rankings.push_back(row);
    }
    return {{"discovers", std::move(discovers)}, {"rankings", std::move(rankings)}};
}

// All that the player is shown before she joins a raid.
void marshal(Call& call) {
    for (const json::value& value : listAt(call.player.own(), "raids")) {
        const json::object& raid = value.get_object();
        if (textAt(raid, "raid_id") != call.text(0)) continue;
        int boss = numberAt(raid, "boss");
        call.result["marshaling"] = {
            {"raid", describe(raid, call).at("raid")},
            {"history", json::array()},
            {"ranking", rankingOf(raid)},
            {"raid_reward", rewardsOf(boss, call.master)},
            {"live",
             json::object{{"attack_left_num", raid.at("lives_left")},
                          {"boss_level", call.master.row("raid_boss", boss)->at("level")}}}};
        return;
    }
    throw Refusal{kNoSuchRaid};
}

}  // namespace

void addRaids(Methods& methods) {
    methods["raid/marshaling"] = marshal;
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
