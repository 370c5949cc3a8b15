/*
 * Gathers the ids of chat partners and blocked players and asks the server for their profiles.
 * Whoever is still not pooled after a good reply goes into gonePlayers, which
 * areAcquaintancesPooled() accepts, so that an id without a profile doesn't call for the same
 * request again and again.
 */
#include "social/chat/ChatAcquaintances.h"

#include <algorithm>
#include <set>

#include "net/Call.h"
#include "pool/player/GuildQueries.h"
#include "social/chat/ChatManager.h"

namespace game {
namespace {

bool isPooled(const std::string& uid) {
    return poolOf<GuildQueries>().getInteractUserData(uid) != nullptr;
}

}  // namespace

std::vector<std::string> acquaintanceIds() {
    std::vector<std::string> ids;
    std::set<std::string> listed;
    auto list = [&](const std::string& uid) {
        // A partner who is blocked as well keeps the earlier place.
        if (listed.insert(uid).second) ids.push_back(uid);
    };
    for (const std::string& room : ChatManager::Instance().getParsonalRoomNameAll())
        list(ChatManager::getParsonalUIDByRoomName(room));
    std::ranges::for_each(poolOf<GuildQueries>().getChatBlockUserUIDList(), list);
    return ids;
}

bool areAcquaintancesPooled() {
    return std::ranges::all_of(acquaintanceIds(), [](const std::string& uid) {
        return isPooled(uid) || ChatManager::Instance().gonePlayers.contains(uid);
    });
}

Routine<bool> fetchAcquaintances(bool isAsked) {
    const RpcMethod& method = NetworkManager::callChatGetInteractUser;
    std::vector<std::string> ids = acquaintanceIds();
    if (ids.empty()) co_return true;
    Routine<Reply> request = isAsked ? call(method, ids) : unaskedKeeping(method)(ids);
    Reply reply = co_await std::move(request);
    // A failed call leaves gonePlayers as it was: nobody counts as gone without an answer.
    if (!reply) co_return false;
    std::erase_if(ids, isPooled);
    ChatManager::Instance().gonePlayers = {ids.begin(), ids.end()};
    co_return true;
}

}  // namespace game
