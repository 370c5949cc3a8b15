#include "social/guild/GuildDialog.h"

#include "pool/player/GuildQueries.h"

namespace game {

void GuildDialog::OnEnabledScreen() {
    mButtonClose->onFirstClick(shown(), [this] { close(); });
    mButtonOk->onFirstClick(shown(), [this] { onOk(); });
    mButtonOutView->setInteractable(false);
}

std::string memberCountText(int count) {
    return text(count, "/", GuildQueries::GuildMemberCountLimitMax);
}

}  // namespace game
