// The last steps of the start-up: the worlds, the title, and the login.
#include <algorithm>

#include "base/device/MakeUUID.h"
#include "base/settings/LocalFolders.h"
#include "base/settings/SettingSaveData.h"
#include "net/Call.h"
#include "net/singleRPCrequest.h"
#include "pool/player/PlayerQueries.h"
#include "pool/story/TutorialQueries.h"
#include "records/replies/PlayerRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/text/TextManager.h"
#include "startup/services/GooglePlayGameManager.h"
#include "startup/title/DialogWorldSelect.h"
#include "startup/title/ScreenInitialize.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

std::function<void()> opens(const char* dialog) {
    return [dialog] { ScreenManager::Instance().AddDialog(dialog); };
}

// Who has only begun is never taken for one who has played here. Nor is one whose world is closed
// just now, or whose server tells nobody when she was last there.
bool hasLostTown() {
    const auto worlds = poolOf<PlayerQueries>().getWorldListAll();
    return SettingSaveData::LoadTutorialFinished() &&
           std::ranges::all_of(worlds, [](const auto& world) { return world->logintime == 0; }) &&
           std::ranges::count(worlds, SettingSaveData::LoadWorldID(),
                              [](const auto& world) { return world->id; }) > 0;
}

Routine<Reply> fetchWorlds() {
    Reply worlds = co_await call(NetworkManager::callWorldList);
    // She may have a town already: taken over, or on a device whose settings were damaged.
    const auto& pool = poolOf<PlayerQueries>();
    if (worlds && pool.getWorldID() == 0) SettingSaveData::SaveWorldID(pool.suggestWorldID());
    co_return worlds;
}

}  // namespace

Routine<ScreenInitialize::Next> ScreenInitialize::sendGetWorldList() {
    mTitleLoading->setActive(false);
    singleRPCrequest::ClearSession();
    if (!MakeUUID::IsUniqueIDSaved()) {
        co_await ask("DIALOG_STORAGEFULL", {LocalFolders::freeMegabytes()});
        co_await waitForTap();
        co_return WORLDCHECK;
    }
    Reply worlds = co_await fetchWorlds();
    if (!worlds) {
        // The player has closed the error: a tap tries it again.
        co_await waitForTap();
        co_return WORLDCHECK;
    }
    if (!gHasChosenWay && hasLostTown()) co_return co_await chooseWayAgain();
    co_return TITLE;
}

void ScreenInitialize::enterTitle() {
    MySoundManagerScript& sounds = MySoundManagerScript::Instance();
    sounds.PlayVoiceTitleCall();
    sounds.PlaySE(SOUND_SE_NUM::TITLELOGO);
    sounds.PlayBGM(SOUND_BGM_NUM::MAIN);
    mTitleLoading->setActive(false);
    mTextVersion->object().setActive(true);
}

Routine<> ScreenInitialize::waitForTap() {
    bool isTapped = false;
    Bag waiting;
    mButtonDownload->object().setActive(true);
    mButtonDownload->onFirstClick(waiting, [&] { isTapped = true; });
    co_await until([&] { return isTapped; });
    mButtonDownload->object().setActive(false);
}

Routine<ScreenInitialize::Next> ScreenInitialize::showTitle() {
    enterTitle();
    mTitleButtons->setActive(true);
    OnWorldSelectDecideEventReceive();
    GooglePlayGameManager::Instance().Init();
    UpdateGPGButtonStatus();
    receive<WorldSelectDecideEvent>(shown(),
                                    [this](const auto&) { OnWorldSelectDecideEventReceive(); });
    mButtonStart->onClick(shown(), [this] { Login(); });
    mButtonWorld->onClick(shown(), opens(ScreenName::DialogWorldSelect));
    mButtonMenu->onClick(shown(), opens(ScreenName::DialogKidouMenu));
    mButtonSignIn->onClick(shown(), [this] { start(shown(), GPGLogin()); });
    mButtonSignOut->onClick(shown(), opens(ScreenName::DialogGooglePlayGameSelect));
    co_return std::nullopt;
}

void ScreenInitialize::OnWorldSelectDecideEventReceive() {
    const auto& pool = poolOf<PlayerQueries>();
    mTextWorld->setText(pool.getWorldName());
    mTextTapGuide->setText(pool.getWorldTapGuideText());
    UpdateButton();
}

void ScreenInitialize::UpdateButton() {
    mButtonStart->setText(
        TextManager::instance().Get(checkNewGame(true) ? "GAMESTART_NEWGAME" : "GAMESTART_LOGIN"));
}

void ScreenInitialize::UpdateGPGButtonStatus() {
    bool isSignedIn = GooglePlayGameManager::Instance().IsLogined();
    mButtonSignIn->object().setActive(!isSignedIn);
    mButtonSignOut->object().setActive(isSignedIn);
}

Routine<> ScreenInitialize::GPGLogin() {
    bool isSignedIn = co_await GooglePlayGameManager::Instance().Login();
    if (isSignedIn) ScreenManager::Instance().AddDialog(ScreenName::DialogGooglePlayGameSelect);
    UpdateGPGButtonStatus();
}

void ScreenInitialize::Login() {
    MySoundManagerScript::Instance().PlayVoiceGameStart();
    SettingSaveData::SaveWorldID(poolOf<PlayerQueries>().getWorldID());
    start(shown(), LoginAsync());
}

// The device's id stands for the player until the server has given a session.
Routine<> ScreenInitialize::LoginAsync() {
    isBackKeyLock = true;
    // Without a world nobody can begin, and whoever has a town would be taken for a new player.
    if (poolOf<PlayerQueries>().getWorldListAll().empty() && !co_await fetchWorlds()) co_return;
    bool isNewGame = checkNewGame(true);
    singleRPCrequest::ClearSession();
    if (isNewGame) {
        Reply created = co_await call(NetworkManager::callUserCreate);
        if (!created) co_return;
        singleRPCrequest::ClearSession();
    }
    Reply reply = co_await call(NetworkManager::callLogin);
    if (!reply) co_return;
    singleRPCrequest::session_id = singleRPCrequest::uid = reply->ssid;
    OnLoginComplete(isNewGame);
}

void ScreenInitialize::OnLoginComplete(bool isNewGame) {
    TutorialCityManager& tutorial = TutorialCityManager::Instance();
    // A player who is new to this device may be further on already; the server would refuse the
    // steps.
    bool isAtStart = isNewGame && poolOf<TutorialQueries>().getTutorialSequenceID() == 0;
    isAtStart ? tutorial.SetTutorialStart() : tutorial.SetTutorialContinue();
    SceneManager::Instance().SetScene(SceneName::MAIN);
}

}  // namespace game
