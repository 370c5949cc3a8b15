/*
 * Turns a player into one who has just begun, in memory only: saving is up to the caller. Her
 * record is cleared first, then the profile is written whole, the first goods are given, and the
 * teams are formed from the girls that came with them. The remaining records get their starting
 * values, so that later code can read them without asking whether they exist.
 */
#include "server/accounts/Beginning.h"

#include "server/battles/Teams.h"
#include "server/core/Master.h"
#include "server/core/Player.h"

namespace world {

void begin(Player& player, const Master& master, int world, std::int64_t now) {
    player.clear();
    json::object& pc = player.editPc();
    // Other code reads some of these keys with at(), which throws if they are missing: the login
    // needs "last_login_time", and ReadyPlayers needs "flags".
    pc = {{"_was_levelup", 0},
          {"_was_viplevelup", 0},
          {"notify_dots", json::array()},
          {"uid", player.uid()},
          {"name", "市長"},
          {"level", 1},
          {"m_level", 1},
          {"exp", 0},
          {"vip_level", 0},
          {"vip_exp", 0},
          {"coin_s", 0},
          {"coin_m", 0},
          {"tutorial_step", 0},
          {"last_login_time", 0},
          {"like_musume", ""},
          {"introduce", "よろしくお願いします！"},
          {"world", world},
          {"allpower", 0},
          {"flags", json::object{{"thanx", json::array()},
                                 {"_t", json::object{{"monthly_gift", 0}, {"pvpxchg", 0}}},
                                 {"chargenum", json::object{{"n", 0}, {"t", 0}}},
                                 {"chargedays", json::object{{"n", 0}, {"t", 0}}}}}};
    for (const char* flag : {"auto_sale_", "push_notification_"}) {
        for (int i = 0; i < 4; ++i) pc["flags"].as_object()[flag + std::to_string(i)] = 0;
    }

    player.edit("payservices", "1") = {{"uid", player.uid()}, {"payservice_id", "1"},
                                       {"paycurrent", 0},     {"paytotal", 0},
                                       {"moneyfree", 0},      {"moneypay", 0}};
    for (const json::value& gift : master.rows("firstitems")) {
        player.give(gift.at("item_id").to_number<int>(), gift.at("num").to_number<int>(), now);
    }

    // Those who are there stand in the middle and beside it.
    TeamMembers members;
    // Read only after the gifts, for clear() has left no girls from before.
    const json::array& girls = player.all("agents");
    for (size_t i = 0; i < girls.size() && i < 3; ++i) {
        // The first girl goes to place 2, the second to 1, the third to 3. With two girls, place 3
        // stays as TeamMembers made it.
        members[std::array{2, 1, 3}[i]] = girls[i].at("agent_id").as_string();
    }
    // Every team starts with the same girls.
    for (int team = 1; team <= kTeams; ++team) formTeam(player, team, members);
    // She stands at home. Without a favourite, the client shows its first girl there, with the
    // voice of whoever is in the middle of the team.
    player.editPc()["like_musume"] = members[2];

    json::object& battle = player.edit("battles", "1");
    battle["type"] = 1;
    // The journey starts at the first row of the table, which must not be empty.
    battle["stage_id"] = master.rows("map").front().at("ID");
    battle["next_battle_time"] = now;
    for (int shop = 1; shop <= 3; ++shop) {
        player.edit("shopstates", std::to_string(shop))["anydata"] = {{"counts", json::array()}};
    }
    json::object& rating = player.edit("pvps", "1");
    for (const char* count : {"live_count", "win_count", "lose_count", "pvp_point"})
        rating[count] = 0;
    json::object& guild = player.edit("unionentrys", "1");
    guild["union_id"] = "";
    guild["entrystate"] = 0;
    json::object& chat = player.edit("chatentrys", "1");
    for (const char* list : {"atrooms", "blackuids", "req_private"}) chat[list] = json::array();
}

}  // namespace world
