/*
 * After a yes, sends setting_name to the server, puts it in the pool if the reply brings no name,
 * and calls onNameChanged().
 */
#include "meta/profile/PlayerNameDialog.h"

#include "net/Call.h"
#include "pool/core/ViewChanges.h"
#include "records/replies/PlayerRecords.h"

namespace game {

void PlayerNameDialog::DialogEventReceive(int select) {
    if (select != 0) start(life(), change());
}

Routine<> PlayerNameDialog::change() {
    Reply reply = co_await call(NetworkManager::callPlayerNameChange, setting_name);
    // After a failure neither the pool nor onNameChanged() is touched.
    if (!reply) co_return;
    const bool isTold = reply->pc && !reply->pc->name.empty();
    if (!isTold)
        poolOf<ViewChanges>().amendPlayer([this](data::pcrec& pc) { pc.name = setting_name; });
    onNameChanged();
}

}  // namespace game
