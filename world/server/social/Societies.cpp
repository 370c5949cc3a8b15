/*
 * Holds one Society for each world, made when it is first asked for, and passes its news of joined
 * guilds on. When it is constructed, it first completes the savings that an earlier run has left
 * behind, so the accounts must be ready by then.
 */
#include "server/social/Societies.h"

#include "engine/io/Files.h"
#include "engine/io/KeptFile.h"
#include "engine/records/ParsedJson.h"
#include "server/accounts/Accounts.h"
#include "server/battles/Rows.h"
#include "server/core/SaveFile.h"

namespace world {

Societies::Societies(std::string folder, Accounts& accounts)
    : mFolder(std::move(folder) + "/guilds/"), mAccounts(accounts) {
    for (const std::string& name : engine::files::list(mFolder)) {
        if (name.ends_with(Society::Saving::kEnding)) finish(mFolder + name);
    }
}

void Societies::finish(const std::string& saving) {
    Society::Saving both;
    auto take = [&](const std::string& text) { both = engine::parsedJson<Society::Saving>(text); };
    // If the joint file can't be read whole, neither the society nor the player is touched.
    if (engine::readOrSetAside(saving, take) != engine::Kept::Whole) return;
    // Cuts off the ending from the last dot on, which has to leave the name that of() builds, such
    // as guilds/3.json. The joint file is removed last: if this is interrupted, the next start
    // does it again with the same result.
    saveFile(saving.substr(0, saving.rfind('.')), both.society);
    mAccounts.putBack(both.uid, both.player);
    engine::files::remove(saving);
}

Society& Societies::of(int world) {
    if (auto found = mByWorld.find(world); found != mByWorld.end()) return found->second;
    std::string file = mFolder + std::to_string(world) + ".json";
    auto findPlayer = [this](const std::string& uid) { return mAccounts.withId(uid); };
    // A map's elements stay in place when others are added, so the reference given out, and the
    // one in the callback below, remain valid.
    Society& society = mByWorld.try_emplace(world, file, world, findPlayer).first->second;
    society.onJoined = [this, &society](const Guild& guild, const std::string& uid) {
        // Looked up at each call, so the listener can be set after the society was made.
        if (onJoined) onJoined(society, guild, uid);
    };
    return society;
}

Society& Societies::of(const Player& player) {
    return of(numberAt(player.pc(), "world"));
}

}  // namespace world
