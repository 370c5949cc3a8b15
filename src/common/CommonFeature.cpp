/*
 * Makes the shared icons, the equipment cell and the home header known to the layouts, loads the
 * header's style, and registers the two common dialogs.
 */
#include "common/CommonFeature.h"

#include "common/icons/CityIconCellBase.h"
#include "common/icons/EquipBuildingCell.h"
#include "common/Screens.h"
#include "shell/Feature.h"

namespace game {

void installCommon(const Feature& feature) {
    registerIconWidgets(feature.layouts);
    feature.layouts.registerWidget<EquipBuildingCell>("EquipBuildingCell");
    feature.layouts.registerWidget<HomeHeader>("HomeHeader");
    feature.layouts.loadStyle("layouts/HomeHeader.xml");

    SCREEN(DialogMessage);
    SCREEN(DialogNotice);
}

}  // namespace game
