#include "common/CommonFeature.h"

#include "common/icons/CityIconCellBase.h"
#include "common/Screens.h"
#include "shell/Feature.h"

namespace game {

void installCommon(const Feature& feature) {
    registerIconWidgets(feature.layouts);

    SCREEN(DialogMessage);
    SCREEN(DialogNotice);
}

}  // namespace game
