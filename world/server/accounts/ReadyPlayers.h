#pragma once

#include <boost/json/object.hpp>
#include <cstdint>
#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace world {

namespace json = boost::json;
class Master;
class Player;
class Society;

// Players in states that are worth a look, from data/players.json, and those that have been asked
// for.
class ReadyPlayers {
public:
    explicit ReadyPlayers(const std::string& file);

    std::vector<std::pair<std::string, std::string>> list() const;  // names, and what is special
    bool has(std::string_view name) const { return mPlayers.contains(name); }

    // For the player with that id, or for whoever comes next; the two kinds replace each other.
    // Throws if there is none of that name.
    void order(const std::string& name, const std::string& uid = "");
    bool isOrdered(const std::string& uid = "") const {
        return mOrdered.contains(uid) || mOrdered.contains("");
    }
    // Makes a player that one; without a society, but for her guild.
    void deliver(Player& player, const Master& master, std::int64_t now,
                 Society* society = nullptr);
    void closeOrder(const std::string& uid);  // once she has been saved

    bool skipsTutorial = false;  // new players are created as if they had
    bool areLarge = false;       // see LargeAccount

private:
    json::object mEverybody, mPlayers;
    std::map<std::string, std::string> mOrdered;  // by the player's id; "": for whoever comes next
};

}  // namespace world
