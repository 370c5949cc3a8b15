/*
 * Installs the shell in three steps: managers on the object that outlives the scenes, widgets in
 * the layout loader, then dialogs and fades in the screen table. It adds to that table without
 * clearing it, so features can be installed one after another.
 */
#include "shell/ShellFeature.h"

#include "shell/display/CameraManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/Feature.h"
#include "shell/Screens.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenFades.h"
#include "shell/screens/ScreenManager.h"
#include "shell/ShellWidgets.h"
#include "shell/sound/MySoundManagerScript.h"
#include "shell/web/DialogCommonWebView.h"

namespace game {

void installShell(const Feature& feature) {
    feature.managers.add<SceneManager>();
    feature.managers.add<ScreenManager>();
    feature.managers.add<CameraManager>();
    feature.managers.add<ResolutionManager>();
    feature.managers.add<MySoundManagerScript>();

    registerShellWidgets(feature.layouts);
    registerListWidgets(feature.layouts);

    SCREEN(DialogCommon);
    SCREEN(DialogCommonInputField);
    // The macro would spell the id WebView, with a capital V.
    ScreenTable::add<DialogCommonWebView>("DialogCommonWebview");
    SCREEN(DialogMultipurpose);
    SCREEN(DialogNetworkError);
    SCREEN(DialogTextMessageCommon);
    SCREEN(ScreenFadeInOnly);
    SCREEN(ScreenFadeOutOnly);
}

}  // namespace game
