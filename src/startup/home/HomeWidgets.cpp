/*
 * Registers the classes of the home widgets with the layout loader, under the names that layouts
 * use, and loads their style file.
 */
#include "startup/home/HomeWidgets.h"

#include "shell/lists/ListWidgets.h"
#include "startup/home/HomeRaidButtonEffect.h"
#include "startup/home/HomeRotationBannerScript.h"
#include "startup/home/HomeTelopNewsScript.h"
#include "startup/home/HomeToBattleScript.h"

namespace game {

void registerHomeWidgets(LayoutLoader& layouts) {
    // An attribute ties a name in the layout to a public member, so the member can be renamed
    // freely but the string can't.
    layouts.registerWidget<HomeTelopNewsScript>("HomeTelopNewsScript")
        .attribute("speed", &HomeTelopNewsScript::TelopSpeed)
        .attribute("loop", &HomeTelopNewsScript::isTelopLoop);
    layouts.registerWidget<HomeRaidButtonEffect>("HomeRaidButtonEffect").with<Image>();
    layouts.registerWidget<HomeToBattleScript>("HomeToBattleScript");

    layouts.registerWidget<HomeRotationBannerCurrentPositionMarkerManager>(
        "HomeRotationBannerCurrentPositionMarkerManager");
    // The list is registered together with the class of its cells.
    registerList<HomeRotationBannerScript, HomeRotationBannnerCell>(layouts,
                                                                    "HomeRotationBannerScript")
        .attribute("postionMarker", &HomeRotationBannerScript::postionMarker);
    layouts.loadStyle("layouts/HomeWidgets.xml");
}

}  // namespace game
