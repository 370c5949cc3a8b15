/*
 * Lets the player accept or refuse, and turns either into one event followed by the removal of the
 * screen. The Yes button can be pressed only while the box is ticked, and each opening starts
 * unticked.
 */
#include "startup/title/DialogRuleAgreement.h"

#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/ScreenManager.h"

namespace game {

void DialogRuleAgreement::OnEnabledScreen() {
    button_Close->onFirstClick(shown(), [this] { OnCancel(); });
    mButtonNo->onFirstClick(shown(), [this] { OnCancel(); });
    mButtonYes->onFirstClick(shown(), [this] { OnNext(); });
    mButtonRule->onClick(shown(), [] { ScreenManager::Instance().AddDialog("DialogRule"); });
    mToggleAgree->onChange(shown(), [this](bool isOn) { UpdateView(isOn); });
    // The tap only flips the box; the Yes button follows through the onChange handler.
    mLineAgree->tapped.on(shown(), [this](auto&) { mToggleAgree->setOn(!mToggleAgree->isOn()); });
    UpdateView(false);
}

void DialogRuleAgreement::UpdateView(bool isAgree) {
    mToggleAgree->setOn(isAgree, false);
    mButtonYes->setInteractable(isAgree);
}

// The event goes out before the screen is removed, because whoever waits for it takes a dialog
// that is gone without an event as no answer.
void DialogRuleAgreement::answer(bool isAgreed) {
    publish(DialogMultipurposeResultEvent{isAgreed});
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
