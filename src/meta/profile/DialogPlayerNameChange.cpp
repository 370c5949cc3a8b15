/*
 * Has the server check a changed name, then asks the player and hands her answer to
 * DialogEventReceive().
 */
#include "meta/profile/DialogPlayerNameChange.h"

#include "net/Call.h"
#include "pool/player/PlayerQueries.h"
#include "shell/dialogs/Ask.h"

namespace game {

std::string DialogPlayerNameChange::initialText() const {
    return poolOf<PlayerQueries>().getPlayerName();
}

bool DialogPlayerNameChange::accepts(const std::string& name) const {
    return !name.empty() && name != initialText();
}

Routine<> DialogPlayerNameChange::decide(std::string name) {
    // Kept in the member, since change() reads it after the answer.
    setting_name = std::move(name);
    Reply isAllowed = co_await call(NetworkManager::callInputCheck, setting_name);
    if (!isAllowed || !object().isActive()) co_return;
    DialogEventReceive(co_await ask("DIALOG_NAMECHANGECONFIRM", {setting_name}));
}

}  // namespace game
