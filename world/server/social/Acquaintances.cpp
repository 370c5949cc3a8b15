// What a player may know of others, and whom she doesn't want to hear from.
#include <algorithm>

#include "server/core/Player.h"
#include "server/Methods.h"
#include "server/social/Society.h"
#include "server/town/Missions.h"

namespace world {
namespace {

// Also the refusal when she tries to block herself; the text then tells the cases apart.
constexpr int kNoPlayer = 101;

void sendProfiles(Call& call) {
    json::array records;
    for (size_t i = 0; i < call.arguments.size(); ++i) {
        json::object profile = call.society->profile(call.text(i), call.now);
        // An empty profile means that nobody in this world has that id. It is left out, so the
        // reply can have fewer records than the call has arguments.
        if (profile.empty()) continue;
        // Stays null in the reply for somebody without a guild.
        json::value guild;
        if (const Guild* hers = call.society->guildOf(call.text(i)))
            guild = call.society->record(*hers, call.now);
        records.push_back(json::object{{"pc", std::move(profile)}, {"union", std::move(guild)}});
    }
    call.result["friendship_info"] = std::move(records);
}

// The list inside her own chat entry, not a copy: what block and unblock do to it changes the
// entry itself.
json::array& blockedBy(Player& player) {
    return player.edit("chatentrys", "1").at("blackuids").as_array();
}

void block(Call& call) {
    const std::string& uid = call.text(0);
    if (uid == call.player.uid()) throw Refusal{kNoPlayer, "自分をブロックすることはできません。"};
    if (call.society->profile(uid, call.now).empty())
        throw Refusal{kNoPlayer, "その市長は見つかりませんでした。"};
    json::array& blocked = blockedBy(call.player);
    // Blocking somebody twice leaves one entry, which is why unblock needs to erase just one.
    if (std::ranges::count(blocked, json::value(uid)) == 0) blocked.emplace_back(uid);
}

void unblock(Call& call) {
    json::array& blocked = blockedBy(call.player);
    // No profile is asked for here, so that an id can be taken off the list even if its player is
    // no longer found.
    auto found = std::ranges::find(blocked, json::value(call.text(0)));
    if (found != blocked.end()) blocked.erase(found);
}

}  // namespace

void addAcquaintances(Methods& methods) {
    methods["city/friendship_info"] = sendProfiles;
    methods["chat/blacklist_add"] = block;
    methods["chat/blacklist_remove"] = unblock;
    methods["misc/chat_now"] = [](Call& call) { countForMissions(call, Deed::Chat); };
}

}  // namespace world
