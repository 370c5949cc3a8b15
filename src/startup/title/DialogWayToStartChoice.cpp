/*
 * Offers two ways on: starting publishes the event with CHOICESNS_NONE and removes this screen,
 * while taking over opens another dialog and leaves this one for others to remove.
 */
#include "startup/title/DialogWayToStartChoice.h"

#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void DialogWayToStartChoice::OnEnabledScreen() {
    mButtonStart->onFirstClick(shown(), [this] { OnButtonStart(); });
    mButtonTakeOver->onClick(shown(), OnButtonTakeOver);
}

void DialogWayToStartChoice::OnButtonStart() {
    publish(DialogWayToStartChoiceEvent{});
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

void DialogWayToStartChoice::OnButtonTakeOver() {
    ScreenManager::Instance().AddDialog(ScreenName::DialogSNSRenkeiTakeOver);
}

}  // namespace game
