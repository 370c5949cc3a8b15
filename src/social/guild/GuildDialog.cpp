/*
 * Binds the buttons that the guild dialogs share; each dialog calls this first and may replace
 * onOk.
 */
#include "social/guild/GuildDialog.h"

#include "engine/core/Log.h"
#include "pool/player/GuildQueries.h"

namespace game {

void GuildDialog::OnEnabledScreen() {
    closeWith({mButtonClose}, mButtonOutView);
    // Undoes the disabling that a press in an earlier showing left behind.
    mButtonOk->setInteractable(true);
    mButtonOk->onFirstClick(shown(), [this] {
        mButtonOk->setInteractable(false);
        onOk();
    });
}

std::string memberCountText(int count) {
    return text(count, "/", GuildQueries::GuildMemberCountLimitMax);
}

}  // namespace game
