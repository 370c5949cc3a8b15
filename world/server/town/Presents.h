#pragma once

#include <boost/json/object.hpp>
#include <cstdint>
#include <string>

namespace world {

class Master;
class Player;

// Where a present comes from: a row of data/presentspec.csv, which says for how long it waits.
struct Present {
    int cause, item, number = 1;
    std::int64_t sent;
    int girl = 0;  // who sends it, with these words
    std::string words{};
};
// Gives its record in the box.
boost::json::object addPresent(Player& player, const Master& master, const Present& present);
boost::json::object rewardOf(int item, int number);  // as replies tell of what was received
bool hasPresents(Player& player, std::int64_t now);  // that can still be taken

}  // namespace world
