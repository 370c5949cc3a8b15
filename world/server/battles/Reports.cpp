/*
 * Builds what a reply tells about lives and puts it under "battle" in the call's result. A fought
 * live is first turned into a plain record that touches no reply, so it can be kept and sent
 * later. Sending adds an estimate and, where asked for, her standing and her girls as they are at
 * that moment. All reports of one call share the same "battle" object, and a second record of the
 * same name replaces the first.
 */
#include "server/battles/Reports.h"

#include "server/battles/Allowance.h"
#include "server/battles/Estimate.h"
#include "server/battles/Journey.h"
#include "server/battles/live/Replay.h"
#include "server/battles/Rows.h"
#include "server/core/Player.h"
#include "server/Methods.h"

namespace world::Reports {
namespace {

json::object& battleOf(Call& call) {
    // emplace leaves a "battle" that is already there as it is, so the reports of one call add to
    // each other.
    return call.result.emplace("battle", json::object()).first->value().as_object();
}

json::object statusOf(const Player& player) {
    const json::object& battle = *player.find("battles", "1");
    return {{"level", player.pc().at("level")},
            {"exp", player.pc().at("exp")},
            {"medal", player.count(Player::kGold)},
            {"bossbattle_left_num", numberAt(battle, "bossbattle_left_num")},
            {"last_bossbattle_time", numberAt<std::int64_t>(battle, "last_bossbattle_time")},
            {"bullet_count", numberAt(battle, "bullet_exec_count_for_money")},
            {"last_bullet_time", numberAt<std::int64_t>(battle, "last_bullet_time")}};
}

json::array girlsOf(const Player& player, const json::array& agents) {
    json::array girls;
    for (const json::value& id : agents) {
        const json::object* girl = player.find("agents", id.as_string());
        // Ids without a girl are passed over, so the list can be shorter than the agents.
        if (!girl) continue;
        girls.push_back(json::object{{"chara_id", girl->at("data_id")},
                                     {"level", girl->at("m_level")},
                                     {"exp", girl->at("exp")}});
    }
    return girls;
}

}  // namespace

json::object ofLive(const Call& call, const BySide<Team>& teams, const Live& live,
                    json::object stage, json::object reward) {
    // The middle place stands for the whole enemy team; value() throws if it is empty.
    const Dancer& centre = teams[1][kPlaces / 2].value();
    json::object record{{"start_time", call.now},
                        {"battle_second", Replay::seconds(live)},
                        {"next_battle_wait", kSecondsBetweenLives},
                        {"is_win", live.isWon ? 1 : 0},
                        {"enemy", json::object{{"name", centre.name}, {"level", centre.level}}}};
    record["stage"] = std::move(stage);
    record["reward"] = std::move(reward);
    record["teams"] = Replay::teams(teams);
    record["process"] = Replay::process(live, teams);
    return record;
}

void send(Call& call, const char* name, json::object record) {
    json::object& battle = battleOf(call);
    // Written once for each reply: later records copy it, even if she has changed since the first.
    if (!battle.contains("estimate"))
        battle["estimate"] = Estimate::write(call.player, call.master);
    record["estimate"] = battle.at("estimate");
    battle[name] = std::move(record);
}

void sendWithStanding(Call& call, const char* name, json::object record,
                      const json::array& agents) {
    // Read here, so rewards must be paid before this call if the new level and exp are to show.
    record["status"] = statusOf(call.player);
    record["agents"] = girlsOf(call.player, agents);
    send(call, name, std::move(record));
}

void addDaily(Call& call) {
    battleOf(call)["daily"] = Allowance(call.player, call.master, call.now).write();
}

void addStageList(Call& call) {
    addDaily(call);
    send(call, "stage_list", Journey(call.player, call.master).list());
}

}  // namespace world::Reports
