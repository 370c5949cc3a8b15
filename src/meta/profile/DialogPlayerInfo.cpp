#include "meta/profile/DialogPlayerInfo.h"

#include "meta/profile/DialogPlayerMessageChange.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogPlayerInfo::OnEnabledScreen() {
    closeWith({buttonOK, buttonClose}, buttonOutView);
    for (auto [button, id] : {std::pair(buttonVipGift, ScreenName::Charge),
                              {buttonNameChange, ScreenName::PlayerNameChange},
                              {buttonMessageChange, ScreenName::PlayerMessageChange}}) {
        button->onClick(shown(), [id] { ScreenManager::Instance().AddDialog(id); });
    }

    DataPoolManager& pool = DataPoolManager::GetInstance();
    showProgress();
    showMessage();
    follow(
        shown(),
        [&pool] { return std::pair(pool.getPlayerVipLevel(), pool.getPlayerExp_string()); },
        [this](const auto&) { showProgress(); });
    pool.RP_PlayerLevel.on(shown(), [this](int32_t level) {
        textPlayerLevel->setText(TextManager::instance().GetConbineText("PLAYER_RANK_V", {level}));
    });
    pool.RP_PlayerName.on(shown(),
                          [this](const std::string& name) { textPlayerName->setText(name); });
    receive<PlayerMessageChangeEvent>(shown(), [this](const auto&) { showMessage(); });
}

void DialogPlayerInfo::showProgress() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    textVipLevel->setText(std::to_string(pool.getPlayerVipLevel()));
    textPlayerExp->setText(pool.getPlayerExp_string());
}

void DialogPlayerInfo::showMessage() {
    textMessage->setText(DataPoolManager::GetInstance().getPlayerMessage());
}

}  // namespace game
