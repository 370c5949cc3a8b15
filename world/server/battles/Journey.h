#pragma once

#include <boost/json/object.hpp>

namespace world {

namespace json = boost::json;
class Master;
class Player;

// How far a player has come on the quest map. Stages are their rows of "map".
class Journey {
public:
    Journey(Player& player, const Master& master) : mPlayer(player), mMaster(master) {}

    const json::object& here() const;  // where the endless battle goes on
    void moveTo(const json::object& stage);

    bool isOpen(const json::object& stage) const;
    bool isBossReached(const json::object& stage) const;
    bool isBossBeaten(const json::object& stage) const;

    void addWins(const json::object& stage, int wins);
    void addBossWin(const json::object& stage);  // the first one leads on to the next stage
    // As if she had fought her way there.
    void skipTo(const json::object& stage);

    json::object list() const;  // every area and stage, for the maps

private:
    int count(const json::object& stage, const char* what) const;
    void add(const json::object& stage, const char* what, int number);
    const json::object* neighbour(const json::object& stage, int step) const;
    json::object describe(const json::object& stage, int current) const;

    Player& mPlayer;
    const Master& mMaster;
};

}  // namespace world
