/*
 * Takes the guild's id from the first entry of `our`; a missing guild, an empty list or a null
 * entry gives "".
 */
#include "pool/GuildQueries.h"

#include "net/records/GuildRecords.h"
#include "pool/DataPoolManager.h"

namespace game {

std::string GuildQueries::getGuildIDForChat() const {
    const auto& guild = getPoolResult().union_;
    bool isMember = guild && guild->our && !guild->our->empty() && guild->our->front();
    return isMember ? guild->our->front()->org_id : "";
}

}  // namespace game
