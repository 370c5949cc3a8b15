#pragma once

#include <boost/json/object.hpp>
#include <cstdint>
#include <string>
#include <vector>

#include "engine/records/Fields.h"

namespace world {

namespace json = boost::json;
class Master;
class Player;
class Society;

// A boss whom somebody has found, and all who have danced against her.
struct Raid {
    enum State { Alive, TimeOver, Dead };
    enum Share : std::int32_t { Nobody, HerGuild, Everyone };
    struct Part {
        std::string uid;
        std::int32_t attack = 0, damage = 0;
        FIELDS(uid, attack, damage)
    };

    std::string id, finder;
    std::int32_t boss = 0, most = 0;  // her row of "raid_boss", and her whole GDP
    std::int64_t found = 0, ends = 0, kept_until = 0;
    std::int32_t shared_with = Nobody;
    std::int64_t asked = 0, helped = 0;  // when help was last asked for, and when it last came
    std::vector<Part> ranking;           // the best first
    // Of a shared one: the players who can still have rewards, and those who have had theirs.
    std::vector<std::string> awaited, rewarded;
    // The player's own part, which her book keeps.
    std::int32_t sorties = 0;  // that she has used
    bool is_counted = false;   // as won, by her missions
    FIELDS(id, finder, boss, most, found, ends, kept_until, shared_with, asked, helped, ranking,
           awaited, rewarded, sorties, is_counted)

    // It has been found then, and ends with its campaign at the latest.
    void begin(const Master& master, std::int64_t when, std::int64_t now);
    int damage() const;
    State stateAt(std::int64_t now) const;
    int rankOf(const std::string& uid) const;  // 0: she hasn't danced
    void hit(const std::string& uid, int damage, int attacks = 1);
};

const json::object* raidCampaignAt(const Master& master, std::int64_t now);  // null: none

// The raids that a player can see. What is changed must be kept. Her file has them; of those with
// which a player has called for help it has her own part, and the society all else.
struct RaidBook {
    static RaidBook of(Player& player, const Society& society);
    void keep(Player& player, Society& society) const;
    void write(Player& player) const;  // where none is shared

    Raid* find(const std::string& id);                                            // null: none
    Raid& add(Player& player, const Master& master, int boss, std::int64_t now);  // found by her
    void remove(const std::string& id, const Player& player, Society& society);   // rewarded
    // Lets the helpers dance who have come since, and forgets what is over without her.
    void catchUp(const Player& player, const Society& society, std::int64_t now);
    void turnBack(const Master& master, std::int64_t now);  // what a clock that was ahead has left

    std::vector<Raid> raids;
    std::string last_found;   // the raid,
    std::int32_t beaten = 0;  // and its boss, once she has fallen
    FIELDS(raids, last_found, beaten)
};

}  // namespace world
