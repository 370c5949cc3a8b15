/*
 * Makes players to order from descriptions in a data file. The constructor reads the file and
 * checks its keys; order() notes who is to become whom; at the login deliver() resets the player
 * and runs a Maker's steps over her, and closeOrder() strikes the order off afterwards. The table
 * of steps serves both ends: it says which keys are known and in which order they are carried out.
 * What a description leaves out is taken from the part for everybody, unless it is marked
 * "is_new".
 */
#include "server/accounts/ReadyPlayers.h"

#include <algorithm>
#include <stdexcept>

#include "server/accounts/Beginning.h"
#include "server/accounts/LargeAccount.h"
#include "server/accounts/Tutorial.h"
#include "server/battles/Allowance.h"
#include "server/battles/Journey.h"
#include "server/battles/RaidBook.h"
#include "server/battles/Teams.h"
#include "server/core/Calendar.h"
#include "server/core/DataFile.h"
#include "server/core/Master.h"
#include "server/core/Player.h"
#include "server/goods/Depot.h"
#include "server/goods/Privileges.h"
#include "server/social/FirstGuilds.h"
#include "server/town/Presents.h"

namespace world {
namespace {

// Makes a new player the one that is described.
struct Maker {
    Player& player;
    const Master& master;
    std::int64_t now;
    // May be null; the steps about guilds then do nothing.
    Society* society;

    using Step = void (Maker::*)(const json::value& what);
    static const std::pair<const char*, Step> kSteps[];  // by key, in the order that they need

    static int number(const json::value& value) { return value.to_number<int>(); }
    static int number(const json::value& record, const char* key, int orElse = 0) {
        const json::value* value = record.as_object().if_contains(key);
        return value ? number(*value) : orElse;
    }
    // Throws for an id that the table lacks, so that a slip in the data is noticed. Some callers
    // want only this check and drop the row.
    const json::object& row(const char* table, int id) const {
        const json::object* found = master.row(table, id);
        if (found) return *found;
        throw std::runtime_error("players.json wants " + std::to_string(id) + ", which isn't in " +
                                 table);
    }
    json::object& flags() { return player.editPc().at("flags").as_object(); }
    std::int64_t ago(const json::value& record, const char* key, std::int64_t unit) const {
        // Without the key it is now. A "minutes_ago" of 5 with a unit of 60 gives 300 seconds
        // before now.
        return now - number(record, key) * unit;
    }
    int experienceFor(int level) const {
        return number(row("explevel", level).at("sumexp").as_array().at(0));
    }

    void name(const json::value& what) { player.editPc()["name"] = what; }
    void tutorialStep(const json::value& step) { player.editPc()["tutorial_step"] = step; }
    void level(const json::value& what) {
        json::object& pc = player.editPc();
        pc["level"] = pc["m_level"] = what;
        // The experience at which the level begins, so that she has made no headway in it yet.
        pc["exp"] = experienceFor(number(what));
    }
    void shortOfRank(const json::value& what) {
        // If the next level began at 500, being 20 short would give 480. Needs the level to be set
        // already, and a row for the one after it.
        player.editPc()["exp"] = experienceFor(number(player.pc().at("level")) + 1) - number(what);
    }
    void vip(const json::value& what) {
        player.editPc()["vip_level"] = what;
        // The experience has to fit the level. If no row has this level, it stays at what begin()
        // wrote.
        for (const json::value& row : master.rows("vipflag")) {
            if (row.at("viplevel") == what) player.editPc()["vip_exp"] = row.at("vipexp");
        }
    }
    void daysAway(const json::value& what) {
        player.editPc()["last_login_time"] = now - number(what) * Calendar::kDay;
    }
    void hoursOfLives(const json::value& what) {
        player.own()["seconds_away"] = number(what) * 60 * 60;
    }
    void items(const json::value& what) {
        for (const auto& [id, count] : what.as_object()) {
            int item = std::stoi(std::string(id));
            // Only a check that the id exists: 20000 to 29999 are looked up among the buildings,
            // the rest among the items.
            row(item / 10000 == 2 ? "equip" : "item", item);
            player.give(item, number(count), now);
        }
    }
    void stage(const json::value& what) {
        Journey(player, master).skipTo(row("map", number(what)));
    }
    void winsBeforeBoss(const json::value& what) {
        Journey journey(player, master);
        // If the stage needs 10 wins and 2 are to be missing, 8 are added. It counts for the stage
        // where she is, so "stage" has to come first.
        journey.addWins(journey.here(), number(journey.here().at("boss_needs")) - number(what));
    }
    void usedUp(const json::value& what) {
        Allowance allowance(player, master, now);
        if (number(what, "bosses")) allowance.useUpFreeBosses();
        if (number(what, "bullet_lives")) allowance.useUpFreeBulletLives();
    }
    void without(const json::value& what) {
        // Takes all that she has of each, whether from begin() or from "items", and so comes after
        // both.
        for (const json::value& item : what.as_array())
            player.take(number(item), static_cast<int>(player.count(number(item))));
    }
    void material(const json::value& what) { player.editPc()["coin_m"] = what; }
    void versus(const json::value& what) {
        json::object& record = player.edit("pvps", "1");
        record["win_count"] = number(what, "wins");
        record["lose_count"] = number(what, "losses");
        // Derived, so that it can't disagree with the other two: 7 wins and 3 losses make 10. The
        // rating must be given, while the numbers left out count as 0.
        record["live_count"] = number(what, "wins") + number(what, "losses");
        player.own()["rating"] = what.at("rating");
        Allowance(player, master, now).leaveFreeVersusLives(number(what, "free_lives"));
    }
    void versusPoints(const json::value& what) { player.edit("pvps", "1")["pvp_point"] = what; }

    void girls(const json::value& what) {
        for (const json::value& girl : what.as_array()) {
            int id = number(girl, "id"), level = number(girl, "level", 1);
            std::string agent = Player::agentId(id);
            row("agent", id);
            // She may have the girl already from what begin() gave, and isn't given her twice.
            if (!player.find("agents", agent)) player.give(id, 1, now);
            json::object& record = player.edit("agents", agent);
            // With "level" 10 and "reached" 12, the record says level 10 but m_level 12, with the
            // experience for 12. Without "reached" the two are equal.
            int reached = number(girl, "reached", level);  // the camp has yet to confirm it
            record["level"] = level;
            record["m_level"] = reached;
            record["exp"] = experienceFor(reached);
            record["awaken"] = number(girl, "awakened");
            wear(agent, girl.as_object());
        }
    }
    void wear(const std::string& agent, const json::object& girl) {
        constexpr int kJewelPlaces = 8;
        size_t place = 0;
        for (int building : numbers(girl, "buildings")) {
            // The list in the data leaves the landmark out, so its place is skipped. If that place
            // were 2, the third building would go to 3.
            if (place == Player::kLandmarkSlot) ++place;
            player.giveToWear(agent, place++, building, now);
        }
        if (!girl.contains("jewels")) return;
        json::array& jewels = player.edit("agents", agent)["jewel_ids"].as_array();
        // Empty places must be there as "", so all are made first. A list with more jewels than
        // places throws at at(). Their records are seen to later in the login, by
        // keepJewelRecords().
        jewels = json::array(kJewelPlaces, "");
        place = 0;
        for (int jewel : numbers(girl, "jewels")) jewels.at(place++) = std::to_string(jewel);
    }
    static std::vector<int> numbers(const json::object& record, const char* key) {
        std::vector<int> list;
        if (const json::value* values = record.if_contains(key)) {
            for (const json::value& value : values->as_array()) list.push_back(number(value));
        }
        return list;
    }

    void teams(const json::value& what) {
        int team = 0;
        for (const json::value& girls : what.as_array()) {
            TeamMembers members;
            // Every team must list a number for each place, or at() throws; 0 leaves the place
            // empty. Teams count from 1, and those beyond the list keep the girls that begin() put
            // there.
            for (size_t i = 0; i < members.size(); ++i) {
                int girl = number(girls.as_array().at(i));
                if (girl) members[i] = Player::agentId(girl);
            }
            formTeam(player, ++team, members);
        }
    }
    void favourite(const json::value& what) {
        player.editPc()["like_musume"] = Player::agentId(number(what));
    }

    // Buildings of all kinds, until there is room for so many more.
    void freePlaces(const json::value& what) {
        // How many to give: with 50 places free and 10 wanted, 40 buildings. If fewer are free
        // than wanted it is negative and nothing happens. The namespace is named because this step
        // hides the function of the same name.
        int room = world::freePlaces(player, master) - number(what);
        int level = number(player.pc().at("level"));
        const json::array& kinds = master.rows("equip");
        // Goes round the table as often as needed, so it relies on at least one kind that is no
        // landmark and within her level.
        for (size_t i = 0; room > 0; ++i) {
            const json::value& kind = kinds[i % kinds.size()];
            if (kind.at("landmark_for") != 0 || number(kind.at("equip_rank")) > level) continue;
            player.give(number(kind.at("ID")), 1, now);
            --room;
        }
    }

    void missions(const json::value& what) { player.own()["missions"] = what; }
    void rewardedMissions(const json::value& what) { player.own()["rewarded_missions"] = what; }
    void rewardDay(const json::value& what) { player.own()["reward_day"] = what; }
    void presents(const json::value& what) {
        for (const json::value& present : what.as_array()) {
            const json::value* words = present.as_object().if_contains("words");
            addPresent(player, master,
                       {.cause = number(present, "cause"),
                        .item = number(present, "item"),
                        .number = number(present, "number", 1),
                        .sent = ago(present, "days_ago", Calendar::kDay),
                        .girl = number(present, "girl"),
                        .words = words ? std::string(words->as_string()) : ""});
            // addPresent() takes no such time, so it is written afterwards into the last present
            // of the list, the one just added.
            if (!present.as_object().contains("taken_days_ago")) continue;
            player.own()["presents"].as_array().back().as_object()["recieve_timestamp"] =
                ago(present, "taken_days_ago", Calendar::kDay);
        }
    }

    void raids(const json::value& what) {
        // Gathers all her raids and is written once, after the last.
        RaidBook book;
        for (const json::value& row : what.as_array()) {
            Raid& raid = book.add(player, master, number(row, "boss"), now);
            raid.begin(master, ago(row, "minutes_ago", 60), now);
            if (const json::value* finder = row.as_object().if_contains("finder"))
                raid.finder = uidOf(std::string(finder->as_string()));
            raid.shared_with = number(row, "shared_with");
            if (raid.shared_with != Raid::Nobody) raid.asked = raid.found;
            raid.sorties = number(row, "sorties");
            // After the sorties are set, as the player's own hit carries them.
            danceAgainst(raid, row);
        }
        book.write(player);
    }
    // Each of the dancers has done a step less than the one before her.
    void danceAgainst(Raid& raid, const json::value& row) const {
        // A dancer's share is twice what is left, divided by one more than those still to come,
        // herself included. With 3 dancers and 600 in all: 600 * 2 / 4 = 300, then 300 * 2 / 3 =
        // 200, then 100 * 2 / 2 = 100. The last takes all that is left, so the sum is exact.
        int dancers = number(row, "dancers");
        int left = raid.most / 100 * number(row, "damage_percent");
        auto neighbour = firstGuilds().neighbours.begin();
        for (int rank = 1; rank <= dancers; ++rank) {
            int damage = left * 2 / (dancers - rank + 2);
            left -= damage;
            bool isPlayer = rank == number(row, "rank");
            // Only the others use up a neighbour, so there must be as many as there are dancers
            // besides the player. Their sorties fall with the rank: 3, 2 and 1 for three dancers.
            // Without a "rank" she isn't among them.
            raid.hit(isPlayer ? player.uid() : neighbour++->first, damage,
                     isPlayer ? raid.sorties : 3 - (rank - 1) * 3 / dancers);
        }
    }

    // A neighbour of data/guilds.json, by her name.
    static std::string uidOf(const std::string& name) {
        for (const auto& [uid, neighbour] : firstGuilds().neighbours) {
            if (neighbour.name == name) return uid;
        }
        throw std::runtime_error("players.json wants " + name + ", who is no neighbour");
    }
    void guild(const json::value& what) {
        if (!society) return;
        society->seat(std::string(what.at("id").as_string()), player.uid(),
                      static_cast<Guild::Role>(number(what, "role")));
    }
    void guildRequest(const json::value& what) {
        if (!society) return;
        std::string id(what.as_string());
        society->restore(id);
        // The request is kept with the guild and not in the player's own record.
        society->edit(id).requests.push_back(player.uid());
    }
    void letters(const json::value&) { player.own()["has_letters"] = true; }  // see chat.json
    void blocked(const json::value& what) { player.edit("chatentrys", "1")["blackuids"] = what; }

    // So many of each product, by its id.
    void buy(int shop, const char* table, const json::value& what) {
        json::array counts;
        for (const auto& [id, count] : what.as_object()) {
            int product = std::stoi(std::string(id));
            row(table, product);
            counts.push_back(json::object{{"id", product}, {"n", count}});
        }
        // Replaces the counts that begin() left empty. {"5": 2} becomes one entry with the id 5
        // and n 2.
        player.edit("shopstates", std::to_string(shop))["anydata"] = {{"counts", counts}};
    }
    void bought(const json::value& what) { buy(1, "shop_product", what); }
    void exchanged(const json::value& what) { buy(2, "material_exchange", what); }
    void dailyPackDays(const json::value& what) {
        // Holds the time when the pack runs out, not a number of days.
        flags().at("_t").as_object()["monthly_gift"] = now + number(what) * Calendar::kDay;
    }
    void prismsBoughtToday(const json::value& what) {
        flags()["chargenum"] = {{"n", what}, {"t", now}};
    }
    void daysOfBuying(const json::value& what) {
        flags()["chargedays"] = {{"n", what}, {"t", now}};
    }
};

// This order counts, not that of the file: "level" comes before "short_of_rank" and "free_places",
// which read it, "stage" before "wins_before_boss", "items" before "without", and "girls" before
// "teams". A new step needs its place here, or the constructor refuses its key.
const std::pair<const char*, Maker::Step> Maker::kSteps[] = {
    {"name", &Maker::name},
    {"level", &Maker::level},
    {"short_of_rank", &Maker::shortOfRank},
    {"vip", &Maker::vip},
    {"tutorial_step", &Maker::tutorialStep},
    {"days_away", &Maker::daysAway},
    {"hours_of_lives", &Maker::hoursOfLives},
    {"stage", &Maker::stage},
    {"wins_before_boss", &Maker::winsBeforeBoss},
    {"used_up", &Maker::usedUp},
    {"items", &Maker::items},
    {"without", &Maker::without},
    {"material", &Maker::material},
    {"versus", &Maker::versus},
    {"versus_points", &Maker::versusPoints},
    {"girls", &Maker::girls},
    {"teams", &Maker::teams},
    {"favourite", &Maker::favourite},
    {"free_places", &Maker::freePlaces},
    {"missions", &Maker::missions},
    {"rewarded_missions", &Maker::rewardedMissions},
    {"reward_day", &Maker::rewardDay},
    {"presents", &Maker::presents},
    {"raids", &Maker::raids},
    {"guild", &Maker::guild},
    {"guild_request", &Maker::guildRequest},
    {"letters", &Maker::letters},
    {"blocked", &Maker::blocked},
    {"bought", &Maker::bought},
    {"exchanged", &Maker::exchanged},
    {"daily_pack_days", &Maker::dailyPackDays},
    {"prisms_bought_today", &Maker::prismsBoughtToday},
    {"days_of_buying", &Maker::daysOfBuying},
};

}  // namespace

ReadyPlayers::ReadyPlayers(const std::string& file) {
    json::object all = readDataFile(file);
    mEverybody = all.at("everybody").as_object();
    mPlayers = all.at("players").as_object();
    for (const auto& [name, player] : mPlayers) {
        for (const auto& [key, what] : player.as_object()) {
            // These two are no steps: "about" is the text for list(), and "is_new" keeps out what
            // everybody gets.
            bool isKnown = key == "about" || key == "is_new" ||
                           std::ranges::any_of(Maker::kSteps,
                                               [&](const auto& step) { return step.first == key; });
            if (!isKnown) throw std::runtime_error(file + " says \"" + std::string(key) + "\"");
        }
    }
}

std::vector<std::pair<std::string, std::string>> ReadyPlayers::list() const {
    std::vector<std::pair<std::string, std::string>> players;
    for (const auto& [name, player] : mPlayers) {
        // Every description must have an "about", or at() throws.
        players.emplace_back(name, std::string(player.at("about").as_string()));
    }
    return players;
}

void ReadyPlayers::order(const std::string& name, const std::string& uid) {
    if (!has(name)) throw std::invalid_argument("there is no player " + name);
    // An order without an id is for whoever logs in next, so it replaces all others. One with an
    // id strikes off the open order but leaves those of other players. The open order therefore
    // never stands beside another.
    if (uid.empty()) mOrdered.clear();
    mOrdered.erase("");
    mOrdered[uid] = name;
}

void ReadyPlayers::closeOrder(const std::string& uid) {
    // deliver() may have used either the player's own order or the open one, so both are struck
    // off.
    mOrdered.erase(uid);
    mOrdered.erase("");
}

void ReadyPlayers::deliver(Player& player, const Master& master, std::int64_t now,
                           Society* society) {
    // Her own order goes before the open one. One of the two must exist, so ask isOrdered() with
    // her id first.
    auto order = mOrdered.find(player.uid());
    if (order == mOrdered.end()) order = mOrdered.find("");
    const json::object& own = mPlayers.at(order->second).as_object();
    // A receipt that the store still holds must not bring its goods again.
    json::value purchases = player.own()["purchases"];
    begin(player, master, player.pc().at("world").to_number<int>(), now);
    if (purchases.is_object()) player.own()["purchases"] = std::move(purchases);
    // Set before the steps, so that a description with a "tutorial_step" of its own can still
    // change it.
    player.editPc()["tutorial_step"] = Tutorial::kSkipped;
    if (society) {
        // Her ties to guilds and raids are kept in the society, which begin() doesn't touch. They
        // must be gone before the steps give her new ones.
        society->withdraw(player.uid());
        society->remove(player.uid());
        society->leaveRaids(player.uid());
    }
    Maker maker{player, master, now, society};
    for (auto [key, step] : Maker::kSteps) {
        // Before her warehouse is filled up.
        if (areLarge && step == &Maker::freePlaces) LargeAccount::grow(player, master, now);
        const json::value* what = own.if_contains(key);
        // Her own value replaces everybody's as a whole; lists and objects aren't merged.
        if (!what && !own.contains("is_new")) what = mEverybody.if_contains(key);
        if (what) (maker.*step)(*what);
    }
    Privileges{player, master, now}.markAsKept();
}

}  // namespace world
