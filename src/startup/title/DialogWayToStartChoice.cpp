#include "startup/title/DialogWayToStartChoice.h"

#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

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
