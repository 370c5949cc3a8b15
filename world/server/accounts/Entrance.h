#pragma once

#include <boost/json/object.hpp>
#include <cstdint>
#include <optional>
#include <random>
#include <string>
#include <vector>

namespace world {

namespace json = boost::json;
class Accounts;
class Master;
class Player;
class ReadyPlayers;
class SocialNetworks;
class Societies;

// What a device may ask for while nobody is logged in: which worlds there are, a new player, the
// login, and its links to social networks.
struct Entrance {
    Accounts& accounts;
    Societies& societies;
    const SocialNetworks& networks;
    const Master& master;
    ReadyPlayers& ready;
    std::int64_t now;
    std::mt19937& random;
    const std::string& device;
    const std::string& proof;  // the access token of a social network, if one came with the call
    const std::vector<std::optional<std::string>>& arguments;
    json::object& result;
    int closed;  // a world that there isn't at present

    bool answers(const std::string& method);  // false: it is none of these

private:
    void listWorlds();
    std::int64_t lastLoginIn(int world);  // 0: never
    void create();
    void logIn();
    void join();
    void disjoin();
    void takeOver();
    const std::string& argument() const;
    const std::string& provenAccount() const;
    int world() const;
    void grantBonuses(Player& player);
};

}  // namespace world
