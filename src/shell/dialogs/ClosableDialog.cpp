/*
 * Connects a dialog's closing buttons with the removal of its screen.
 */
#include "shell/dialogs/ClosableDialog.h"

#include "shell/screens/ScreenManager.h"

namespace game {

void ClosableDialog::OnEnabledScreen() {
    for (const auto& button : {button_Close, button_OK}) {
        if (button) closeWith({*button});
    }
}

void ClosableDialog::closeWith(std::initializer_list<CustomButton*> buttons, CustomButton* shade) {
    // Calls the virtual close, so a dialog that overrides it has its own version run by the
    // buttons and the back key alike.
    for (CustomButton* button : buttons) button->onFirstClick(shown(), [this] { close(); });
    if (shade) shade->setInteractable(false);
}

void ClosableDialog::close() {
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
