#pragma once

#include "shell/dialogs/ClosableDialog.h"

namespace game {

// The mayor's card: her name, rank, VIP level and message, and the ways to change them.
class DialogPlayerInfo : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    void showProgress();
    void showMessage();

    CustomButton *buttonOutView, *buttonOK, *buttonClose, *buttonVipGift, *buttonNameChange,
        *buttonMessageChange;
    Label *textVipLevel, *textPlayerName, *textPlayerLevel, *textPlayerExp, *textMessage;
    WIDGETS(buttonOutView, buttonOK, buttonClose, buttonVipGift, buttonNameChange,
            buttonMessageChange, textVipLevel, textPlayerName, textPlayerLevel, textPlayerExp,
            textMessage)
};

}  // namespace game
