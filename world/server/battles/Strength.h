#pragma once

#include <array>
#include <boost/json/object.hpp>
#include <cstdint>

namespace world {

namespace json = boost::json;
class Master;
class Player;

// In the order in which jewels number them. On screen the last four are 会心, 精神, 集客 and 耐久.
enum Status { Farming, Industry, Commerce, Gdp, Wit, Calm, Appeal, Stamina };
constexpr int kElements = 3, kStatuses = 8;
// What tables and records call the first three.
constexpr const char* kElementNames[kElements] = {"farming", "industry", "commerce"};

// The eight statuses of a dancer. Clients reckon the same.
struct Strength : std::array<int, kStatuses> {
    // From her row of "agent", with nothing on.
    static Strength ofGirl(const json::object& girl, int level, int awakenings);
    // From the player's record of her, with all that she wears.
    static Strength ofAgent(const json::object& agent, const Player& player, const Master& master);
    static Strength ofEnemy(const json::object& enemy);

    void addBuilding(const json::object& row);
    void addJewel(const json::object& row);
    std::int64_t power(int awakenings) const;  // all in one number
};

}  // namespace world
