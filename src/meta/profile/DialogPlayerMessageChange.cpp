/*
 * Fills the field with the pool's message and sends what the player typed to the server.
 */
#include "meta/profile/DialogPlayerMessageChange.h"

#include "net/Call.h"
#include "pool/core/ViewChanges.h"
#include "pool/player/PlayerQueries.h"
#include "records/replies/PlayerRecords.h"

namespace game {

std::string DialogPlayerMessageChange::initialText() const {
    return poolOf<PlayerQueries>().getPlayerMessage();
}

Routine<> DialogPlayerMessageChange::decide(std::string setting_input) {
    Reply reply = co_await call(NetworkManager::callPlayerMessageChange, setting_input);
    if (!reply) co_return;
    // A reply without a non-empty introduce leaves the typed text to be written here, before the
    // event is published.
    const bool isTold = reply->pc && !reply->pc->introduce.empty();
    if (!isTold)
        poolOf<ViewChanges>().amendPlayer([&](data::pcrec& pc) { pc.introduce = setting_input; });
    publish(PlayerMessageChangeEvent{});
    close();
}

}  // namespace game
