#include "server/social/Societies.h"

#include "server/accounts/Accounts.h"
#include "server/battles/Rows.h"

namespace world {

Societies::Societies(std::string folder, Accounts& accounts)
    : mFolder(std::move(folder)), mAccounts(accounts) {}

Society& Societies::of(int world) {
    if (auto found = mByWorld.find(world); found != mByWorld.end()) return found->second;
    std::string file = mFolder + "/guilds/" + std::to_string(world) + ".json";
    auto findPlayer = [this](const std::string& uid) { return mAccounts.withId(uid); };
    Society& society = mByWorld.try_emplace(world, file, world, findPlayer).first->second;
    society.onJoined = [this, &society](const Guild& guild, const std::string& uid) {
        if (onJoined) onJoined(society, guild, uid);
    };
    return society;
}

Society& Societies::of(const Player& player) {
    return of(numberAt(player.pc(), "world"));
}

}  // namespace world
