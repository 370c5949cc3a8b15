/*
 * Shows a plain home with its music and the footer's top menu; its first showing also opens the
 * result dialog, and the chat starts once that has closed.
 */
#include "startup/home/ScreenHome.h"

#include "shell/screens/PlayShow.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/sound/MySoundManagerScript.h"
#include "social/chat/ChatManager.h"
#include "startup/menu/ScreenFooter.h"

namespace game {

void ScreenHome::OnEnabledScreen() {
    MySoundManagerScript::Instance().PlayBGM(SOUND_BGM_NUM::MAIN);
    ScreenFooter::selectMenu(FooterEvent::TOP);
    // Reads and clears the flag in one step, before welcome runs, so no later showing starts it
    // again.
    if (std::exchange(islogin, false)) start(shown(), welcome());
}

Routine<> ScreenHome::welcome() {
    ScreenManager::Instance().AddDialog(ScreenName::Result);
    co_await closed(ScreenName::Result);
    ChatManager::Instance().Initialize();
}

void ScreenHome::OnBackKey() {
    SceneManager::Instance().ReturnToTitle();
}

}  // namespace game
