/*
 * Answers the calls that a device makes before it has a session: listing the worlds, linking
 * accounts of social networks, taking over, creating a player and logging in. The method is picked
 * by its name and writes into the shared result; for any other name the caller is told to look
 * elsewhere. Failures leave as exceptions, Refusal for what the player is told and BadRequest for
 * a malformed call. Creating and logging in both end by handing out the session as ssid, and a
 * login grants its bonuses before it stamps its time.
 */
#include "server/Entrance.h"

#include <charconv>

#include "server/Accounts.h"
#include "server/Calendar.h"
#include "server/Master.h"
#include "server/Methods.h"
#include "server/SocialNetworks.h"

namespace world {
namespace {

// Thrown without a message, so their texts are taken from the errorcode table of the master data.
constexpr int kNoPlayer = 101, kUnknownAccount = 103, kLinkedToOther = 104;

struct World {
    int id;
    const char* name;
    int isNew;
    std::int64_t opened;
};
// The opening times are seconds since the epoch and fall on midnight in Japan, nine hours before
// midnight UTC of the same date.
constexpr World kWorlds[] = {
    {1, "ひだまり市", 0, 1711897200},  // 2024-04-01
    {2, "ほしふる市", 1, 1735657200},  // 2025-01-01
};

constexpr std::int64_t kComebackAfter = 14 * Calendar::kDay;

}  // namespace

bool Entrance::answers(const std::string& method) {
    // Holds a pointer to the member function that fits, or null. A new call needs its line here,
    // or it is passed on as unknown.
    void (Entrance::*answer)() = method == "city/world"        ? &Entrance::listWorlds
                                 : method == "city/create"     ? &Entrance::create
                                 : method == "city/login"      ? &Entrance::logIn
                                 : method == "city/snsjoin"    ? &Entrance::join
                                 : method == "city/snsdisjoin" ? &Entrance::disjoin
                                 : method == "city/snslogin"   ? &Entrance::takeOver
                                                               : nullptr;
    if (!answer) return false;
    // Checked after the name, so that a call which isn't meant for the entrance gets its false
    // even without a device.
    if (device.empty() || device == "-") throw BadRequest("it doesn't say which device it is");
    (this->*answer)();
    return true;
}

const std::string& Entrance::argument() const {
    // Refuses a missing argument and one sent as null. An empty text passes and is left to the
    // methods that use it.
    if (arguments.empty() || !arguments[0]) throw BadRequest("its argument is missing");
    return *arguments[0];
}

int Entrance::world() const {
    int id = 0;
    const std::string& digits = argument();
    // Leaves id at 0 when the text doesn't begin with a number or the number is too large, and 0
    // is no world, so the check below refuses it. Reading stops at the first other character: "2x"
    // counts as 2.
    std::from_chars(digits.data(), digits.data() + digits.size(), id);
    if (std::ranges::find(kWorlds, id, &World::id) == std::end(kWorlds)) {
        throw BadRequest("it names a world that there isn't");
    }
    return id;
}

void Entrance::listWorlds() {
    json::array worlds, slots;
    json::array links;
    for (const std::string& account : accounts.linksOf(device)) links.emplace_back(account);
    for (const World& one : kWorlds) {
        // Stays 0 for a world where this device has no player. Such a world is still listed, but
        // gets no slot.
        std::int64_t lastLogin = 0;
        if (accounts.has(device, one.id)) {
            Player& player = accounts.player(device, one.id);
            lastLogin = player.pc().at("last_login_time").to_number<std::int64_t>();
            slots.push_back(
                json::object{{"slot_id", one.id}, {"uid", player.uid()}, {"hwsns", links}});
        }
        worlds.push_back(json::object{{"id", one.id},
                                      {"logintime", lastLogin},
                                      {"name", one.name},
                                      {"newer", one.isNew},
                                      {"slots", json::array{1}},
                                      {"uptime", one.opened}});
    }
    result["worlds"] = std::move(worlds);
    result["gamedata"] = std::move(slots);
}

// --- links to social networks: "twitter:1001" ---

// Their ids are no secret, so that only the network's own word counts.
const std::string& Entrance::provenAccount() const {
    const std::string& account = argument();
    if (!SocialNetworks::proves(proof, account)) throw Refusal{kUnknownAccount};
    return account;
}

void Entrance::join() {
    // The proof is checked while the argument is made, so an unproven account is refused before
    // any link is tried.
    switch (accounts.link(device, provenAccount())) {
        case Accounts::Linked::Yes:
            return listWorlds();
        case Accounts::Linked::ToOther:
            throw Refusal{kLinkedToOther};
        case Accounts::Linked::Nothing:
            throw Refusal{kNoPlayer};
    }
}

void Entrance::disjoin() {
    accounts.unlink(device, argument());
    listWorlds();
}

void Entrance::takeOver() {
    // As in join, the proof comes first. On success the new list is sent, which then shows the
    // players that the device has now.
    if (!accounts.takeOver(device, provenAccount())) throw Refusal{kUnknownAccount};
    listWorlds();
}

// --- players ---

void Entrance::create() {
    Player& player = accounts.player(device, world());
    // A device that already has a player here keeps her as she is and is just logged in, so a
    // repeated call doesn't wipe anything.
    if (player.isNew()) {
        begin(player);
        player.save();
    }
    result["ssid"] = accounts.logIn(player);
}

void Entrance::begin(Player& player) {
    json::object& pc = player.editPc();
    // Replaces the whole record, so this belongs to new players alone. The zero in last_login_time
    // matters later: the first login counts as a new day, but not as a comeback.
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
          {"world", world()},
          {"allpower", 0},
          {"flags", json::object{{"thanx", json::array()},
                                 {"_t", json::object{{"monthly_gift", 0}, {"pvpxchg", 0}}},
                                 {"chargenum", json::object{{"n", 0}, {"t", 0}}},
                                 {"chargedays", json::object{{"n", 0}, {"t", 0}}}}}};
    // Makes eight flags, auto_sale_0 to auto_sale_3 and push_notification_0 to
    // push_notification_3, all switched off.
    for (const char* flag : {"auto_sale_", "push_notification_"}) {
        for (int i = 0; i < 4; ++i) pc["flags"].as_object()[flag + std::to_string(i)] = 0;
    }

    player.edit("payservices", "1") = {{"uid", player.uid()}, {"payservice_id", "1"},
                                       {"paycurrent", 0},     {"paytotal", 0},
                                       {"moneyfree", 0},      {"moneypay", 0}};
    for (const json::value& gift : master.rows("firstitems")) {
        player.give(gift.at("item_id").to_number<int>(), gift.at("num").to_number<int>(), now);
    }

    // Everyday, raid and VS: those who are there stand in the middle and beside it.
    constexpr int kTeams = 3, kPositions = 5, kMiddle = 3;
    json::array members(kPositions, "");
    // Read after the first items are given, so that agents who came with them are counted.
    const json::array& girls = player.all("agents");
    for (size_t i = 0; i < girls.size() && i < 3; ++i) {
        // Indices from 0, while center counts from 1. The first girl goes to index 2, which is
        // position 3, the second to the left of her and the third to the right. With two girls the
        // row is "", second, first, "", "".
        members[std::array{2, 1, 3}[i]] = girls[i].at("agent_id");
    }
    for (int team = 1; team <= kTeams; ++team) {
        json::object& record = player.edit("teams", std::to_string(team));
        record["type"] = team;
        record["epower"] = 0;
        record["agent_ids"] = {{"center", kMiddle}, {"from1", members}};
    }

    json::object& battle = player.edit("battles", "1");
    battle["type"] = 1;
    // Starts at the first row of the map table, which must have at least one.
    battle["stage_id"] = master.rows("map").front().at("ID");
    battle["next_battle_time"] = now;
    for (int shop = 1; shop <= 3; ++shop) {
        player.edit("shopstates", std::to_string(shop))["anydata"] = {{"counts", json::array()}};
    }
    json::object& rating = player.edit("pvps", "1");
    rating["live_count"] = rating["win_count"] = rating["lose_count"] = rating["pvp_point"] = 0;
    json::object& guild = player.edit("unionentrys", "1");
    guild["union_id"] = "";
    guild["entrystate"] = 0;
    json::object& chat = player.edit("chatentrys", "1");
    for (const char* list : {"atrooms", "blackuids", "req_private"}) chat[list] = json::array();
}

void Entrance::logIn() {
    // Asked first because accounts.player also serves create, where the player may be new. A login
    // without a player is refused instead.
    if (!accounts.has(device, world())) throw Refusal{kNoPlayer};
    Player& player = accounts.player(device, world());
    // Must come before the login time is overwritten, since the bonuses are reckoned from the old
    // one. Writing everything out follows both, so that the gifts are in the answer, and the
    // session begins only after the save has gone through.
    grantBonuses(player);
    player.editPc()["last_login_time"] = now;
    player.writeAll(result);
    player.save();
    result["ssid"] = accounts.logIn(player);
}

// Every bonus that is due today, with what it gives.
void Entrance::grantBonuses(Player& player) {
    enum Trigger { Normal = 1, Comeback = 2, Date = 5 };
    constexpr int kOnce = 2;

    // Put in place before anything else, so that the answer has a list, if an empty one, even when
    // the day's bonuses were given already.
    json::array& given = (result["loginbonus_get"] = json::array()).get_array();
    std::int64_t before = player.pc().at("last_login_time").to_number<std::int64_t>();
    if (Calendar::dayOf(before) == Calendar::dayOf(now)) return;
    json::value& kept = player.own()["bonuses"];  // the next day of each, by its id
    // The first bonus of a player finds nothing kept yet, so the object is made here.
    if (!kept.is_object()) kept.emplace_object();
    for (const json::value& bonus : master.rows("loginbonus")) {
        int trigger = bonus.at("trigger_type").to_number<int>();
        // A normal bonus is due on each new day. A comeback needs an earlier login at least 14
        // days back, so that a first login with before at 0 doesn't count as one. A dated one
        // needs today's month and day.
        bool isDue = trigger == Normal ||
                     (trigger == Comeback && before > 0 && now - before >= kComebackAfter) ||
                     (trigger == Date &&
                      bonus.at("trigger_from").to_number<int>() == Calendar::monthAndDay(now));
        if (!isDue) continue;

        const json::array& days = bonus.at("days").as_array();
        json::value& next = kept.get_object()[std::to_string(bonus.at("ID").to_number<int>())];
        size_t day = next.is_null() ? 0 : next.to_number<size_t>();
        // The kept number is the index of the next day. With 7 days the first login finds nothing
        // and takes index 0, keeping 1; the seventh takes 6 and keeps 7. On the eighth a bonus of
        // the style kOnce is passed over, and others start again at 0.
        if (day >= days.size()) {
            if (bonus.at("style").to_number<int>() == kOnce) continue;
            day = 0;
        }
        next = day + 1;
        int item = days[day].at("item_id").to_number<int>();
        int number = days[day].at("item_num").to_number<int>();
        player.give(item, number, now);
        given.push_back(json::object{
            {"cause", bonus.at("ID")},
            {"pos", day},
            {"gets", json::object{{"item_type", 6}, {"item_id", item}, {"num", number}}}});
    }
}

}  // namespace world
