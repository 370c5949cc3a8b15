#pragma once

#include <functional>
#include <map>
#include <string>

#include "server/social/Society.h"

namespace world {

class Accounts;

// The society of each of the game's worlds. A session's player is `accounts.find(session)`, and
// `of(player).guildOf(uid)` tells at any moment where somebody is a member.
class Societies {
public:
    Societies(std::string folder, Accounts& accounts);

    Society& of(int world);
    Society& of(const Player& player);

    // Somebody has joined a guild. It is called within the game server's call, under its lock.
    std::function<void(const Society& society, const Guild& guild, const std::string& uid)>
        onJoined;

private:
    void finish(const std::string& saving);

    std::string mFolder;
    Accounts& mAccounts;
    std::map<int, Society> mByWorld;
};

}  // namespace world
