/*
 * Enters the startup screens into the screen table, each under a name by which it can be opened,
 * and registers two lists with the layouts of the running app. The app therefore has to exist
 * before this is called.
 */
#include "startup/StartupScreens.h"

#include "engine/app/App.h"
#include "shell/ListWidgets.h"
#include "shell/ScreenTable.h"
#include "startup/DialogDevelopmentSelectServer.h"
#include "startup/DialogGooglePlayGameSelect.h"
#include "startup/DialogKidouMenu.h"
#include "startup/DialogNotificationSetting.h"
#include "startup/DialogRule.h"
#include "startup/DialogRuleAgreement.h"
#include "startup/DialogSNSRenkei.h"
#include "startup/DialogSNSRenkeiTakeOver.h"
#include "startup/DialogWayToStartChoice.h"
#include "startup/DialogWorldSelect.h"
#include "startup/ScreenInitialize.h"

// The class name becomes the key: SCREEN(DialogRule) is
// ScreenTable::add<DialogRule>("DialogRule"). Renaming a class so changes the name under which it
// is found.
#define SCREEN(Class) ScreenTable::add<Class>(#Class)

namespace game {

void defineStartupScreens() {
    SCREEN(ScreenInitialize);
    SCREEN(DialogDevelopmentSelectServer);
    SCREEN(DialogWayToStartChoice);
    SCREEN(DialogRuleAgreement);
    SCREEN(DialogRule);
    SCREEN(DialogWorldSelect);
    SCREEN(DialogKidouMenu);
    // Here the name stands for a plain ClosableDialog. The macro cannot write this, as it takes
    // the key from the class.
    ScreenTable::add<ClosableDialog>("DialogDataRendou");
    SCREEN(DialogSNSRenkei);
    SCREEN(DialogSNSRenkeiTakeOver);
    SCREEN(DialogGooglePlayGameSelect);
    SCREEN(DialogNotificationSetting);

    LayoutLoader& layouts = App::get().layouts;
    registerList<WorldList, WorldListCell>(layouts, "WorldList");
    registerList<NotificationSettingList, NotificationSettingListCell>(layouts,
                                                                       "NotificationSettingList");
}

}  // namespace game
