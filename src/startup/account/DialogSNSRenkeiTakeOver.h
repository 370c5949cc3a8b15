#pragma once

#include "shell/dialogs/ClosableDialog.h"
#include "startup/account/SocialAccount.h"

namespace game {

// Brings a town to this device that was linked to an account of a social network. Tells how it
// ended with a DialogWayToStartChoiceEvent, and only if it did well.
class DialogSNSRenkeiTakeOver : public ClosableDialog {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override {}  // only its buttons lead away
    void OnDisableScreen() override;

    void UpdateView();  // asks for the town again, if the player has logged in to a network

private:
    Routine<> takeOver(RENEKITYPE network);
    Routine<> sendTakeOver();

    CustomButton *button_Twitter, *button_Line;
    WIDGETS(button_Twitter, button_Line)

    RENEKITYPE renkeitype = RENEKITYPE_NONE;
    std::optional<SocialAccount> mAccount;  // of the latest login there
    Bag mWork;                              // a new tap ends what the one before had begun
};

}  // namespace game
