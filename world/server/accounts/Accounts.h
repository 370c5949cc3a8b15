#pragma once

#include <boost/json/object.hpp>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "server/core/Player.h"

namespace world {

// Which players belong to a device, one in each of the game's worlds, and who is logged in. Devices
// are known by their ids, which are as good as a password, so that only digests of them are kept.
class Accounts {
public:
    // Throws UnusableFile if it can't tell whose the players are.
    explicit Accounts(std::string folder);

    // The player's id by world ("u100001"); empty for a device that has none.
    const json::object& playersOf(const std::string& device) const;
    bool has(const std::string& device, int world) const;
    // Which it has. Throws UnusableFile if hers can't be read, or is damaged.
    Player& player(const std::string& device, int world);
    const Player* withId(const std::string& uid);  // null: nobody, or none that can be read
    // For a device that has none there; `begin` gives her what she starts with.
    void create(const std::string& device, int world, const std::function<void(Player&)>& begin);
    // Her file's text, before anybody has asked for her.
    void putBack(const std::string& uid, const std::string& text) const;
    // Whether it holds for one of all the players that there have been.
    bool anybody(const std::function<bool(Player&)>& holds);

    // --- accounts of social networks by which a device can be given up for another: "twitter:1001"
    // ---
    enum class Linked { Yes, ToOther, Nothing };
    // Nothing: the device has no players to link.
    Linked link(const std::string& device, const std::string& account);
    void unlink(const std::string& device, const std::string& account);
    std::vector<std::string> linksOf(const std::string& device) const;
    // Gives the players behind a linked account to this device; false if there are none. Those that
    // it has itself can then be taken over by their own account.
    bool takeOver(const std::string& device, const std::string& account);

    // A session begins; the ones before it end. It lasts until the server does.
    std::string logIn(Player& player);
    Player* find(const std::string& session);  // null: nobody
    void endSessionOf(const std::string& uid);
    void endSessions() { mSessions.clear(); }

private:
    void renameNumberedPlayers();
    Player& load(const std::string& uid);
    std::string fileOf(const std::string& uid) const;
    // Takes over what is given once it is on disk; throws if it can't be.
    void save(json::object devices, json::object links);

    std::string mFolder;
    json::object mDevices;  // digest of the id: world: player's id
    json::object mLinks;    // social account: digest of the device's id
    std::map<std::string, std::unique_ptr<Player>> mPlayers;
    std::map<std::string, std::string> mSessions;  // player's id by session
};

}  // namespace world
