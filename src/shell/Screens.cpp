/*
 * Fills the table that leads from a screen's id to its class. The macro spells the id from the
 * class name, so renaming a class changes the id as well, and whatever asks for it by the old one
 * must follow.
 */
#include "shell/Screens.h"

#include "shell/DialogCommon.h"
#include "shell/DialogCommonInputField.h"
#include "shell/DialogCommonWebView.h"
#include "shell/DialogMessage.h"
#include "shell/DialogMultipurpose.h"
#include "shell/DialogNetworkError.h"
#include "shell/DialogNotice.h"
#include "shell/DialogTextMessageCommon.h"
#include "shell/ScreenFades.h"
#include "shell/ScreenTable.h"
#include "startup/ScreenCityHome.h"
#include "startup/ScreenEtc.h"
#include "startup/ScreenFooter.h"
#include "startup/ScreenHome.h"
#include "startup/StartupScreens.h"

// Most ids are the names of their classes.
#define SCREEN(Class) ScreenTable::add<Class>(#Class)

namespace game {

void defineScreens() {
    // Has to come first, for it would drop entries added before it.
    ScreenTable::clear();
    SCREEN(DialogCommon);
    SCREEN(DialogCommonInputField);
    // Written out because the id has a small v where the class has a capital one.
    ScreenTable::add<DialogCommonWebView>("DialogCommonWebview");
    SCREEN(DialogMessage);
    SCREEN(DialogMultipurpose);
    SCREEN(DialogNetworkError);
    SCREEN(DialogNotice);
    SCREEN(DialogTextMessageCommon);
    SCREEN(ScreenFadeInOnly);
    SCREEN(ScreenFadeOutOnly);

    defineStartupScreens();
    SCREEN(ScreenCityHome);
    SCREEN(ScreenEtc);
    SCREEN(ScreenFooter);
    SCREEN(ScreenHome);
}

}  // namespace game
