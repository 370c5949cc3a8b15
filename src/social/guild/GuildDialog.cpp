#include "social/guild/GuildDialog.h"

#include "pool/player/GuildQueries.h"
#include "shell/text/TextManager.h"
#include "social/players/Introduction.h"

namespace game {

void GuildDialog::OnEnabledScreen() {
    mButtonClose->onFirstClick(shown(), [this] { close(); });
    mButtonOk->onFirstClick(shown(), [this] { onOk(); });
    mButtonOutView->setInteractable(false);
}

std::string memberCountText(int count) {
    return text(count, "/", GuildQueries::GuildMemberCountLimitMax);
}

void showIntroduction(Label& label, const std::string& introduction) {
    std::string shown = inLines(introduction, 3);
    label.setText(shown.empty() ? TextManager::instance().Get("GUILD_NO_INTRODUCTION") : shown);
    label.setAlpha(shown.empty() ? 0.5f : 1);
}

}  // namespace game
