#include "shell/dialogs/ClosableDialog.h"

#include "shell/screens/ScreenManager.h"

namespace game {

void ClosableDialog::OnEnabledScreen() {
    for (const auto& button : {button_Close, button_OK}) {
        if (button) (*button)->onFirstClick(shown(), [this] { close(); });
    }
}

void ClosableDialog::close() {
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
