/*
 * Both buttons end in the back key's handler, which takes the dialog off by its screen name and
 * publishes no answer.
 */
#include "shell/dialogs/DialogCommon.h"

#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void DialogCommon::OnEnabledScreen() {
    for (CustomButton* button : {button0, button1}) {
        button->onFirstClick(shown(), [this] { OnBackKey(); });
    }
}

void DialogCommon::OnBackKey() {
    ScreenManager::Instance().RemoveScreen(ScreenName::Dialog);
}

}  // namespace game
