#pragma once

#include <boost/json/object.hpp>
#include <cstdint>
#include <functional>
#include <map>
#include <optional>
#include <random>
#include <stdexcept>
#include <string>
#include <vector>

namespace world {

namespace json = boost::json;
class Master;
class Player;
class Society;

// Thrown by a method that doesn't do what it is asked for.
struct Refusal {
    enum Dialog { Ok = 1, RetryOrClose, ToTitle, RetryOrTitle };  // kinds that the client has
    int code;  // a row of the master table "errorcode" says what the player is told,
    std::string message = {};  // unless it is said here
    int dialog = Ok;
};
// For what no honest client sends.
struct BadRequest : std::runtime_error {
    using runtime_error::runtime_error;
};

// A call of a method that belongs to a player, while it is being answered.
struct Call {
    const Master& master;
    Player& player;
    // Methods know no other time and no other luck, so that a seed can repeat them.
    std::int64_t now;      // Unix seconds
    std::mt19937& random;  // not for keys, tokens or sessions
    json::object& result;  // the reply; what changes with the player is added by itself

    std::vector<std::optional<std::string>> arguments;  // as they were sent
    const std::string& text(size_t index) const;
    int number(size_t index) const;

    std::map<std::string, int>* orders = nullptr;
    // The luck of that name that a test has ordered, once; see GameServer::order().
    std::optional<int> takeOrder(const std::string& luck) const;

    Society* society = nullptr;  // the guilds and neighbours of her world; saved with her
    bool isInStep = false;       // with a test or a tour, which nothing may surprise
};

// What a logged-in player can ask for, by name.
using Methods = std::map<std::string, std::function<void(Call&)>, std::less<>>;

// One file a feature. Each adds its methods here, and is called by allMethods().
void addTutorial(Methods& methods);
void addProfile(Methods& methods);
void addHome(Methods& methods);
void addGrowth(Methods& methods);
void addDepot(Methods& methods);
void addCamp(Methods& methods);
void addWorkshop(Methods& methods);
void addFormation(Methods& methods);
void addWearing(Methods& methods);
void addBattles(Methods& methods);
void addPresents(Methods& methods);
void addMissions(Methods& methods);
void addRaids(Methods& methods);
void addVersus(Methods& methods);
void addFestival(Methods& methods);
void addPieces(Methods& methods);
void addGacha(Methods& methods);
void addGuilds(Methods& methods);
void addWorldLive(Methods& methods);
void addAcquaintances(Methods& methods);
void addShops(Methods& methods);
Methods allMethods();

}  // namespace world
