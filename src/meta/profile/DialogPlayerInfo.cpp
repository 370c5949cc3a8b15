/*
 * Shows the player's level, name, VIP level, experience and message, and updates them while the
 * dialog is open. Level and name come through ViewChanges, VIP level and experience are watched in
 * the pool, and the message is read again on a PlayerMessageChangeEvent. Its other buttons open
 * further dialogs on top.
 */
#include "meta/profile/DialogPlayerInfo.h"

#include "meta/profile/DialogPlayerMessageChange.h"
#include "pool/core/ViewChanges.h"
#include "pool/player/PlayerQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogPlayerInfo::OnEnabledScreen() {
    closeWith({buttonOK, buttonClose}, buttonOutView);
    // Only the first entry names std::pair; the braced ones after it take their type from it.
    for (auto [button, id] : {std::pair(buttonVipGift, ScreenName::Charge),
                              {buttonNameChange, ScreenName::PlayerNameChange},
                              {buttonMessageChange, ScreenName::PlayerMessageChange}}) {
        button->onClick(shown(), [id] { ScreenManager::Instance().AddDialog(id); });
    }

    const auto& player = poolOf<PlayerQueries>();
    auto& viewChanges = poolOf<ViewChanges>();
    showProgress();
    showMessage();
    follow(
        shown(),
        [&player] { return std::pair(player.getPlayerVipLevel(), player.getPlayerExp_string()); },
        [this](const auto&) { showProgress(); });
    // This handler and the next are the only places here that write the level and the name.
    viewChanges.RP_PlayerLevel.on(shown(), [this](int32_t level) {
        textPlayerLevel->setText(TextManager::instance().GetConbineText("PLAYER_RANK_V", {level}));
    });
    viewChanges.RP_PlayerName.on(
        shown(), [this](const std::string& name) { textPlayerName->setText(name); });
    receive<PlayerMessageChangeEvent>(shown(), [this](const auto&) { showMessage(); });
}

void DialogPlayerInfo::showProgress() {
    const auto& pool = poolOf<PlayerQueries>();
    textVipLevel->setText(std::to_string(pool.getPlayerVipLevel()));
    textPlayerExp->setText(pool.getPlayerExp_string());
}

void DialogPlayerInfo::showMessage() {
    textMessage->setText(poolOf<PlayerQueries>().getPlayerMessage());
}

}  // namespace game
