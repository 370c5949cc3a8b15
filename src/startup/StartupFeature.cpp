/*
 * Puts the startup part into the program: its managers, the widgets of home, two lists for the
 * layouts, and the screens from the title to home. It works on the managers and layouts that the
 * given feature carries, and keeps nothing itself.
 */
#include "startup/StartupFeature.h"

#include "shell/Feature.h"
#include "startup/home/HomeWidgets.h"
#include "startup/Screens.h"
#include "startup/services/DownloadWatch.h"
#include "startup/services/GooglePlayGameManager.h"
#include "startup/services/LocalNotificationManager.h"
#include "startup/services/OfferWatch.h"
#include "startup/services/PopUpWatch.h"

namespace game {

void installStartup(const Feature& feature) {
    feature.managers.add<GooglePlayGameManager>();
    feature.managers.add<LocalNotificationManager>();
    feature.managers.add<DownloadWatch>();
    feature.managers.add<OfferWatch>();
    feature.managers.add<PopUpWatch>();

    registerHomeWidgets(feature.layouts);
    // A list goes in as a pair, the list and the cell class that shows one of its rows. The name
    // is the one that layouts use.
    registerList<WorldList, WorldListCell>(feature.layouts, "WorldList");
    registerList<NotificationSettingList, NotificationSettingListCell>(feature.layouts,
                                                                       "NotificationSettingList");

    // The screens are entered by class, so each class has to be declared by the headers above. A
    // new startup screen needs its own line here.
    SCREEN(ScreenInitialize);
    SCREEN(DialogDevelopmentSelectServer);
    SCREEN(DialogWayToStartChoice);
    SCREEN(DialogRuleAgreement);
    SCREEN(DialogRule);
    SCREEN(DialogWorldSelect);
    SCREEN(DialogKidouMenu);
    SCREEN(DialogDataRendou);
    SCREEN(DialogSNSRenkei);
    SCREEN(DialogSNSRenkeiTakeOver);
    SCREEN(DialogGooglePlayGameSelect);
    SCREEN(DialogNotificationSetting);
    SCREEN(ScreenCityHome);
    SCREEN(ScreenEtc);
    SCREEN(ScreenFooter);
    SCREEN(ScreenHome);
}

}  // namespace game
