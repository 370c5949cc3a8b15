#pragma once

#include <boost/json/object.hpp>
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

namespace world {

namespace json = boost::json;
class Accounts;
class Master;
class Player;

// What a device may ask for while nobody is logged in: which worlds there are, a new player, the
// login.
struct Entrance {
    Accounts& accounts;
    const Master& master;
    std::int64_t now;
    const std::string& device;
    const std::vector<std::optional<std::string>>& arguments;
    json::object& result;

    bool answers(const std::string& method);  // false: it is none of these

private:
    void listWorlds();
    void create();
    void logIn();
    int world() const;
    void begin(Player& player);
    void grantBonuses(Player& player);
};

}  // namespace world
