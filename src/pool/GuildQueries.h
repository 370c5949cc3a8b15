#pragma once

#include "pool/PoolCore.h"

namespace game {

// The player's guild, and the chat's rooms and block list.
class GuildQueries : public virtual PoolCore {
public:
    std::string getGuildIDForChat() const;  // of the player's guild; empty without one
};

}  // namespace game
