#include "startup/title/DialogRuleAgreement.h"

#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/ScreenManager.h"

namespace game {

void DialogRuleAgreement::OnEnabledScreen() {
    button_Close->onFirstClick(shown(), [this] { answer(false); });
    mButtonNo->onFirstClick(shown(), [this] { answer(false); });
    mButtonYes->onFirstClick(shown(), [this] { answer(true); });
    mButtonRule->onClick(shown(), [] { ScreenManager::Instance().AddDialog("DialogRule"); });
    mToggleAgree->onChange(shown(), [this](bool isOn) { mButtonYes->setInteractable(isOn); });
    mToggleAgree->setOn(false, false);
    mButtonYes->setInteractable(false);
}

void DialogRuleAgreement::answer(bool isAgreed) {
    publish(DialogMultipurposeResultEvent{isAgreed});
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
