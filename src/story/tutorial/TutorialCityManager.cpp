#include "story/tutorial/TutorialCityManager.h"

#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void TutorialCityManager::TutorialCheck_HomeOpen() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
}

void TutorialCityManager::TutorialCheck_QuestOpen() {
    ScreenManager::Instance().ChangeScreen(ScreenName::Quest);
}

void TutorialCityManager::TutorialCheck_JineiOpen() {
    ScreenManager::Instance().ChangeScreen(ScreenName::Jinei);
}

void TutorialCityManager::TutorialCheck_ClaftOpen() {
    ScreenManager::Instance().AddDialog(ScreenName::EquipOmikuji);
}

}  // namespace game
