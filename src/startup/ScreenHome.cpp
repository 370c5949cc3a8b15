/*
 * Brings home up with its music and its footer entry. The first opening after a login also runs a
 * welcome, which shows the result dialog if there is one in the screen table and sets up the chat
 * afterwards. The back key returns to the title.
 */
#include "startup/ScreenHome.h"

#include "shell/MySoundManagerScript.h"
#include "shell/SceneManager.h"
#include "shell/ScreenManager.h"
#include "shell/ScreenName.h"
#include "shell/ScreenTable.h"
#include "social/ChatManager.h"
#include "startup/ScreenFooter.h"

namespace game {

void ScreenHome::OnEnabledScreen() {
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::MAIN);
    ScreenFooter::selectMenu(FooterEvent::TOP);
    // Taking the flag also clears it, so coming back to home later does not run the welcome again.
    if (std::exchange(islogin, false)) start(shown(), welcome());
}

Routine<> ScreenHome::welcome() {
    ScreenManager& screens = ScreenManager::Instance();
    if (ScreenTable::has(ScreenName::Result)) screens.AddDialog(ScreenName::Result);
    co_await until([&] { return screens.CheckDisable(ScreenName::Result); });
    ChatManager::Instance().Initialize();
}

void ScreenHome::OnBackKey() {
    SceneManager::Instance().ReturnToTitle();
}

}  // namespace game
