#include "meta/profile/DialogNewPlayerNameChange.h"

#include "net/Call.h"
#include "shell/screens/ScreenManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

Routine<> DialogNewPlayerNameChange::decide(std::string setting_name) {
    Reply reply = co_await call(NetworkManager::callPlayerNameChange, setting_name);
    if (!reply) co_return;
    ScreenManager::Instance().CloseScreen(ScreenID);
    TutorialCityManager::Instance().TutorialNameInputComplete();
}

}  // namespace game
