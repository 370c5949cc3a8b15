#include "meta/profile/PlayerNameDialog.h"

#include "net/Call.h"

namespace game {

void PlayerNameDialog::DialogEventReceive(int select) {
    if (select != 0) start(life(), change());
}

Routine<> PlayerNameDialog::change() {
    Reply reply = co_await call(NetworkManager::callPlayerNameChange, setting_name);
    if (reply) onNameChanged();
}

}  // namespace game
