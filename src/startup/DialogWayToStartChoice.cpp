/*
 * Lets the player start anew or take over a town: starting publishes the choice and removes this
 * dialog, taking over adds another dialog.
 */
#include "startup/DialogWayToStartChoice.h"

#include "shell/ScreenManager.h"
#include "shell/ScreenName.h"

namespace game {

void DialogWayToStartChoice::OnEnabledScreen() {
    mButtonStart->onFirstClick(shown(), [this] {
        publish(DialogWayToStartChoiceEvent{});
        ScreenManager::Instance().RemoveScreen(ScreenID);
    });
    mButtonTakeOver->onClick(
        shown(), [] { ScreenManager::Instance().AddDialog(ScreenName::DialogSNSRenkeiTakeOver); });
}

}  // namespace game
