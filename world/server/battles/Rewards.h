#pragma once

#include <boost/json/array.hpp>
#include <boost/json/object.hpp>
#include <map>
#include <string_view>

namespace world {

namespace json = boost::json;
class Master;
struct Call;

// What lives earn.
struct Rewards {
    // As clients get it; a player's file keeps it the same way.
    static Rewards read(const json::object& record);
    json::object write() const;

    // Gives it to the player and to these of her girls. Returns its record, with what has become of
    // each item.
    json::object pay(Call& call, const json::array& agents) const;

    int experience = 0, girlsExperience = 0, gold = 0;
    std::map<int, int> items = {};  // how many of each
};

// Experience for a girl, which raises her `m_level` as far as the mayor's. Her `level` follows when
// the player has seen it.
void raiseGirl(Call& call, std::string_view id, int experience);

// The experience that the mayor lacks for her next rank; 0 at the last.
int experienceToNextRank(const json::object& pc, const Master& master);

// The level that so much experience reaches, from that one up.
int levelReached(const Master& master, int level, int experience);

}  // namespace world
