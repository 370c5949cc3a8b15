#pragma once

#include <optional>
#include <string>

#include "net/NetworkManager.h"

namespace game {

enum RENEKITYPE { RENEKITYPE_NONE, RENEKITYPE_TWITTER, RENEKITYPE_FACEBOOK, RENEKITYPE_LINE };

// An account in a social network that the player has just logged in to.
struct SocialAccount {
    std::string id;           // as the game server knows it: "twitter:1001"
    std::string accessToken;  // what proves it
};

// Has the player log in there. Nothing if that fails; the player has been told then.
Routine<std::optional<SocialAccount>> logInTo(RENEKITYPE network);

// Calls the game server about the account, and proves it.
Routine<Reply> callAbout(SocialAccount account, const RpcMethod& method);

}  // namespace game
