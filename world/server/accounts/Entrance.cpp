/*
 * Answers the calls that come before there is a session. answers() picks a handler by the method's
 * name, and the handler writes into `result` or throws: Refusal with a code for the client,
 * BadRequest for a call that makes no sense. Creating a player and logging in both end with a new
 * session id, while the calls about social accounts end with the list of worlds, so that the
 * client sees what has changed. The login is also where a player is brought up to date, within one
 * change of her and her society.
 */
#include "server/accounts/Entrance.h"

#include <charconv>

#include "engine/io/KeptFile.h"
#include "server/accounts/Accounts.h"
#include "server/accounts/Beginning.h"
#include "server/accounts/ReadyPlayers.h"
#include "server/accounts/TimeMarks.h"
#include "server/accounts/Tutorial.h"
#include "server/battles/Allowance.h"
#include "server/battles/Estimate.h"
#include "server/battles/LastLive.h"
#include "server/battles/Raids.h"
#include "server/battles/Rows.h"
#include "server/battles/Teams.h"
#include "server/core/Calendar.h"
#include "server/core/Json.h"
#include "server/core/Master.h"
#include "server/goods/Privileges.h"
#include "server/hosts/SocialNetworks.h"
#include "server/Methods.h"
#include "server/social/Guilds.h"
#include "server/social/Societies.h"
#include "server/town/Markers.h"

namespace world {
namespace {

// The codes that a Refusal carries to the client.
constexpr int kNoPlayer = 101, kUnknownAccount = 103, kLinkedToOther = 104;

struct World {
    int id;
    const char* name;
    int isNew;
    std::int64_t opened;
};
// The newest world must stay last, as listWorlds() takes the last one for an ordered player. The
// times are Unix seconds for midnight in Japan, nine hours ahead of UTC.
constexpr World kWorlds[] = {
    {1, "さくら", 0, 1711897200},  // 2024-04-01
    {2, "つばき", 1, 1735657200},  // 2025-01-01
};

constexpr std::int64_t kComebackAfter = 14 * Calendar::kDay;

// Clients add a jewel that they take off to its record, which older towns may lack.
void keepJewelRecords(Player& player, std::int64_t now) {
    for (const json::value& agent : player.all("agents")) {
        // A place without a jewel holds "" and is passed over. The count of 0 is there for the
        // record alone and adds no jewel.
        for (const json::value& id : listAt(agent.as_object(), "jewel_ids"))
            if (!id.as_string().empty()) player.give(std::atoi(id.as_string().c_str()), 0, now);
    }
}

}  // namespace

bool Entrance::answers(const std::string& method) {
    void (Entrance::*answer)() = method == "city/world"        ? &Entrance::listWorlds
                                 : method == "city/create"     ? &Entrance::create
                                 : method == "city/login"      ? &Entrance::logIn
                                 : method == "city/snsjoin"    ? &Entrance::join
                                 : method == "city/snsdisjoin" ? &Entrance::disjoin
                                 : method == "city/snslogin"   ? &Entrance::takeOver
                                                               : nullptr;
    // Comes before the look at the device, so that methods meant for others are passed on whatever
    // the device is.
    if (!answer) return false;
    if (device.empty() || device == "-") throw BadRequest("it doesn't say which device it is");
    (this->*answer)();
    return true;
}

const std::string& Entrance::argument() const {
    // Only the first argument is ever used. The reference points into `arguments` and is good for
    // as long as they are.
    if (arguments.empty() || !arguments[0]) throw BadRequest("its argument is missing");
    return *arguments[0];
}

int Entrance::world() const {
    // Stays 0 if the text doesn't start with a number or the number is too big for an int, and no
    // world has the id 0. A closed world is refused just like one that doesn't exist.
    int id = 0;
    const std::string& digits = argument();
    std::from_chars(digits.data(), digits.data() + digits.size(), id);
    if (id == closed || std::ranges::find(kWorlds, id, &World::id) == std::end(kWorlds)) {
        throw BadRequest("it names a world that there isn't");
    }
    return id;
}

void Entrance::listWorlds() {
    if (ready.isOrdered() && accounts.playersOf(device).empty()) {
        // She has been here before, or the client would begin the tutorial; and in the new world,
        // where it lets all others begin, so that she meets them.
        constexpr int kNewest = std::end(kWorlds)[-1].id;
        // Happens once for a device, since it has a player from then on. begin() leaves the login
        // time at 0, so it has to be set after it.
        accounts.create(device, kNewest, [&](Player& player) {
            begin(player, master, kNewest, now);
            player.editPc()["last_login_time"] = now;
        });
    }
    json::array worlds, slots;
    json::array links;
    for (const std::string& account : accounts.linksOf(device)) links.emplace_back(account);
    for (const World& one : kWorlds) {
        if (one.id == closed) continue;
        std::int64_t lastLogin = 0;
        // A world without a player of this device is still listed, with a login time of 0 and no
        // slot. Each slot carries all links of the device, as they belong to it and not to one
        // player.
        if (accounts.has(device, one.id)) {
            lastLogin = lastLoginIn(one.id);
            slots.push_back(
                json::object{{"slot_id", one.id},
                             {"uid", accounts.playersOf(device).at(std::to_string(one.id))},
                             {"hwsns", links}});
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

std::int64_t Entrance::lastLoginIn(int world) {
    // A damaged file is caught here, so that it doesn't keep the device from seeing its other
    // worlds. A player whose file is gone counts as one who has never logged in.
    try {
        const Player& player = accounts.player(device, world);
        return player.isNew() ? 0 : player.pc().at("last_login_time").to_number<std::int64_t>();
    } catch (const engine::UnusableFile&) {
        return 1;  // so that she isn't offered a new town, but told at the login
    }
}

// --- links to social networks: "twitter:1001" ---

// Their ids are no secret, so that only the network's own word counts.
const std::string& Entrance::provenAccount() const {
    const std::string& account = argument();
    // Throws before any link is touched, so join() and takeOver() can pass the result straight on.
    if (!networks.proves(proof, account)) throw Refusal{kUnknownAccount};
    return account;
}

void Entrance::join() {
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
    // An account without players behind it gets the same code as one that isn't proven.
    if (!accounts.takeOver(device, provenAccount())) throw Refusal{kUnknownAccount};
    listWorlds();
}

// --- players ---

void Entrance::create() {
    // Serves both a device without a player here and a player whose file is gone, who keeps her id
    // and starts over.
    auto start = [&](Player& player) {
        begin(player, master, world(), now);
        if (ready.skipsTutorial) player.editPc()["tutorial_step"] = Tutorial::kSkipped;
    };
    // Asking again does no harm: a player who is there already is left as she is and only gets a
    // new session.
    if (!accounts.has(device, world())) accounts.create(device, world(), start);
    Player& player = accounts.player(device, world());
    if (player.isNew()) player.change([&] { start(player); });  // her file is gone
    result["ssid"] = accounts.logIn(player);
}

void Entrance::logIn() {
    if (!accounts.has(device, world())) throw Refusal{kNoPlayer};
    Player& player = accounts.player(device, world());
    if (player.isNew()) throw Refusal{kNoPlayer};  // her file is gone
    Society& society = societies.of(world());
    bool isOrdered = ready.isOrdered(player.uid());
    // The order of the steps counts. Ordered players are delivered first, as that replaces
    // everything, and the answer is written last, so that it shows what all the others have done.
    society.change(player, [&] {
        if (isOrdered) ready.deliver(player, master, now, &society);
        takeBackMarksAhead(player, now);
        Tutorial{player, master, now}.topUp();
        Call call{master, player, now, random, result, {}};
        call.society = &society;
        settleOpenBoss(call);  // she goes on where a win has led her
        closeRaids(call);
        grantBonuses(player);
        Privileges{player, master, now}.keep();
        // Only after grantBonuses(), which needs the time of the login before this one.
        player.editPc()["last_login_time"] = now;
        reckonStrength(player, master);
        adoptOwnGuild(player, society);
        keepJewelRecords(player, now);
        updateGuildRequest(player, society);
        updateMarkers(player, society, master, now);
        writeOwnGuild(result, player, society, now);
        result["battle"] = json::object{{"estimate", Estimate::write(player, master)},
                                        {"daily", Allowance(player, master, now).write()}};
        player.writeAll(result);
    });
    // Only once the change has gone through: if it throws, the order stands and the next login
    // delivers it.
    if (isOrdered) ready.closeOrder(player.uid());
    result["ssid"] = accounts.logIn(player);
}

// Every bonus that is due today, with what it gives.
void Entrance::grantBonuses(Player& player) {
    // Values of "trigger_type" in the table; a bonus with any other is never due.
    enum Trigger { Normal = 1, Comeback = 2, Date = 5 };
    // The "style" of a card that isn't begun again when it is full.
    constexpr int kOnce = 2;

    // Put into the answer at once, so that the client finds an empty list when the function
    // returns early.
    json::array& given = (result["loginbonus_get"] = json::array()).get_array();
    std::int64_t before = player.pc().at("last_login_time").to_number<std::int64_t>();
    // Home shows none during the tutorial: they begin with the first login after it.
    if (Tutorial{player, master, now}.isRunning()) {
        player.own()["bonuses_wait"] = true;
        return;
    }
    // The tutorial may end on the day of the last login, which would then bar the bonuses. With 0
    // that day is long past, and it doesn't count as a comeback either, since that asks for
    // `before > 0`.
    if (player.own().erase("bonuses_wait") > 0) before = 0;
    if (Calendar::dayOf(before) == Calendar::dayOf(now)) return;
    json::object& kept = objectIn(player.own()["bonuses"]);  // the next day of each, by its id
    for (const json::value& bonus : master.rows("loginbonus")) {
        int trigger = bonus.at("trigger_type").to_number<int>();
        const json::array& days = bonus.at("days").as_array();
        const std::string id = std::to_string(bonus.at("ID").to_number<int>());
        // How many days of the card have been given, which is also the index of the next one.
        size_t day = numberAt<size_t>(kept, id);
        // An absence begins its card, and the next days that she comes fill it.
        bool isWelcomed =
            (before > 0 && now - before >= kComebackAfter) || (day > 0 && day < days.size());
        bool isDue = trigger == Normal || (trigger == Comeback && isWelcomed) ||
                     (trigger == Date &&
                      bonus.at("trigger_from").to_number<int>() == Calendar::monthAndDay(now));
        if (!isDue) continue;

        // With 7 days, a 7 means that all have been given: a card for once is left alone, any
        // other starts again at day 0.
        if (day >= days.size()) {
            if (bonus.at("style").to_number<int>() == kOnce) continue;
            day = 0;
        }
        kept[id] = day + 1;
        int item = days[day].at("item_id").to_number<int>();
        int number = days[day].at("item_num").to_number<int>();
        player.give(item, number, now);
        // "pos" counts from 0 and is the day just given, while `kept` already holds the one after
        // it.
        given.push_back(json::object{
            {"cause", bonus.at("ID")},
            {"pos", day},
            {"gets", json::object{{"item_type", 6}, {"item_id", item}, {"num", number}}}});
    }
}

}  // namespace world
