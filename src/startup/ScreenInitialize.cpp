/*
 * Shows the title with the application's version, and opens the help as a web page. The leave
 * button and the back key take the same way through leave(), which quits only after the player has
 * agreed.
 */
#include "startup/ScreenInitialize.h"

#include "engine/platform/Platform.h"
#include "engine/ui/Ui.h"
#include "net/AppDefine.h"
#include "shell/Ask.h"
#include "shell/DialogCommonWebView.h"
#include "shell/ScreenManager.h"
#include "shell/ScreenName.h"

namespace game {

void ScreenInitialize::OnEnabledScreen() {
    mTextVersion->setText("Ver." + AppDefine::getApplicationVersion());
    mButtonHelp->onClick(shown(), [] {
        ScreenManager::Instance().AddDialog(
            ScreenName::DialogWebView,
            ArgumentDialogCommonWebViewParam{AppDefine::getHelpFilePath(), "HELP"});
    });
    mButtonLeave->onClick(shown(), [this] { OnBackKey(); });
}

void ScreenInitialize::OnBackKey() { start(shown(), leave()); }

Routine<> ScreenInitialize::leave() {
    bool isSure = co_await ask("DIALOG_APPEXIT");
    // Only notes the wish on the platform; nothing is shut down in this routine.
    if (isSure) Ui::get().platform.wantsToQuit = true;
}

}  // namespace game
