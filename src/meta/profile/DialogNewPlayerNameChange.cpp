/*
 * Keeps the chosen name and starts the base dialog's change(); onNameChanged then closes the
 * dialog before it tells the tutorial to go on.
 */
#include "meta/profile/DialogNewPlayerNameChange.h"

#include "shell/screens/ScreenManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

Routine<> DialogNewPlayerNameChange::decide(std::string name) {
    setting_name = std::move(name);
    return change();
}

void DialogNewPlayerNameChange::onNameChanged() {
    ScreenManager::Instance().CloseScreen(ScreenID);
    TutorialCityManager::Instance().TutorialNameInputComplete();
}

}  // namespace game
