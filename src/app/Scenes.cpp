/*
 * Defines what each scene loads and shows. AwakeAsync loads the screens one after the other and
 * then sets the first one, except in SceneMain, which leaves that to Initialize because the
 * tutorial may have a say. SceneInitialize also calls endPlay, so going back to it forgets the
 * player. defineScenes has to run before a scene is asked for.
 */
#include "app/Scenes.h"

#include <stdexcept>

#include "battle/BattleManager.h"
#include "engine/core/Log.h"
#include "net/NetworkManager.h"
#include "net/singleRPCrequest.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "social/chat/ChatManager.h"
#include "startup/services/LocalNotificationManager.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

// Loads what the scene makes no sense without.
Routine<> load(const char* id) {
    ScreenManager& screens = ScreenManager::Instance();
    co_await screens.LoadScreen(id);
    // LoadScreen may come back without a screen. The exception then ends AwakeAsync before it can
    // set or add to a screen that isn't there.
    if (!screens.GetScreenBase(id)) throw std::runtime_error(text("there is no ", id));
}

}  // namespace

void endPlay() {
    NetworkManager::Instance().Reset();
    singleRPCrequest::session_id.clear();
    MySoundManagerScript::Instance().PurgeSoundAll();
    BattleManager::Instance().Stop();
    TutorialCityManager::Instance().ForgetPlayer();
    ChatManager::Instance().Stop();
    // Comes after the battle, the tutorial and the chat have been stopped, so that they don't go
    // on over data that is gone.
    DataPoolManager::GetInstance().clearPlayerData();
    ScreenManager::Instance().DropStockDialogs();
}

Routine<> SceneInitialize::AwakeAsync() {
    LocalNotificationManager::Instance().initialize();
    endPlay();
    co_await load(ScreenName::Initialize);
    ScreenManager::Instance().SetScreen(ScreenName::Initialize);
}

Routine<> SceneMain::AwakeAsync() {
    TutorialCityManager& tutorial = TutorialCityManager::Instance();
    if (tutorial.isTutorial()) tutorial.StartFirstScenario();
    ScreenManager& screens = ScreenManager::Instance();
    co_await load(ScreenName::Footer);
    co_await load(ScreenName::CityHome);
    for (const char* part : {ScreenName::Quest, ScreenName::BattleMessage, ScreenName::Footer})
        screens.AddParts(part);
}

void SceneMain::Initialize() {
    TutorialCityManager& tutorial = TutorialCityManager::Instance();
    // ContinueAfterHomeInfo is asked only during the tutorial. If it returns true, the home screen
    // isn't set here.
    if (!tutorial.isTutorial() || !tutorial.ContinueAfterHomeInfo()) {
        ScreenManager::Instance().SetScreen(ScreenName::CityHome);
    }
}

Routine<> SceneTitle::AwakeAsync() {
    ScreenManager& screens = ScreenManager::Instance();
    for (const char* id : {ScreenName::Title, ScreenName::Loading, ScreenName::Dialog}) {
        co_await load(id);
    }
    screens.SetScreen(ScreenName::Title);
}

Routine<> SceneADVViewerMain::AwakeAsync() {
    ScreenManager& screens = ScreenManager::Instance();
    co_await load("ScreenADVViewerMain");
    screens.SetScreen("ScreenADVViewerMain");
}

void defineScenes() {
    defineScene<SceneInitialize>(SceneName::INITIALIZE);
    defineScene<SceneMain>(SceneName::MAIN);
    defineScene<SceneTitle>(SceneName::TITLE);
    // The name must be the same as the one that ApplicationManager_ForADVViewer asks for, as both
    // spell it out.
    defineScene<SceneADVViewerMain>("SceneADVViewerMain");
}

}  // namespace game
