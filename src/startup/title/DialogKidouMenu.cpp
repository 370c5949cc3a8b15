/*
 * Wires the four buttons of the start menu. Two open another dialog at once; the other two start a
 * routine that asks first and goes on only after a yes.
 */
#include "startup/title/DialogKidouMenu.h"

#include "assets/loading/AssetManager.h"
#include "net/NetworkManager.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void DialogKidouMenu::OnEnabledScreen() {
    ClosableDialog::OnEnabledScreen();
    mButtonSupport->onClick(shown(), [this] { start(shown(), OnSupport()); });
    mButtonDataRendou->onClick(
        shown(), [] { ScreenManager::Instance().AddDialog(ScreenName::DialogDataRendou); });
    mButtonCacheClear->onClick(shown(), [this] { start(shown(), OnCacheClear()); });
    mButtonAccountRenkei->onClick(
        shown(), [] { ScreenManager::Instance().AddDialog(ScreenName::DialogSNSRenkei); });
}

Routine<> DialogKidouMenu::OnSupport() {
    // The routine rests here until she answers; being bound to shown(), it belongs to this showing
    // of the menu.
    bool isWanted = co_await ask("DIALOG_SUPPORT");
    if (isWanted) NetworkManager::Instance().LinkToSupportByTitle();
}

Routine<> DialogKidouMenu::OnCacheClear() {
    bool isSure = co_await ask("DIALOG_CACHECLEAR");
    // A no leaves the cache and the scene as they are.
    if (!isSure) co_return;
    // Set before AssetInitialize(), so that the call already finds the flag raised; the change to
    // the INITIALIZE scene comes last.
    AssetManager::CacheClearFlag = true;
    AssetManager::AssetInitialize();
    SceneManager::Instance().SetScene(SceneName::INITIALIZE);
}

}  // namespace game
