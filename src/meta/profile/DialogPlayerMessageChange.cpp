#include "meta/profile/DialogPlayerMessageChange.h"

#include "net/Call.h"
#include "pool/player/PlayerQueries.h"

namespace game {

std::string DialogPlayerMessageChange::initialText() const {
    return poolOf<PlayerQueries>().getPlayerMessage();
}

Routine<> DialogPlayerMessageChange::decide(std::string setting_input) {
    Reply reply = co_await call(NetworkManager::callPlayerMessageChange, setting_input);
    if (!reply) co_return;
    publish(PlayerMessageChangeEvent{});
    close();
}

}  // namespace game
