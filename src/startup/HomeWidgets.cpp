/*
 * Makes the widgets of home known to the layout loader, each under the name that a layout uses for
 * it, together with the fields that a layout may set. The shared style is loaded last, when the
 * names are in place.
 */
#include "startup/HomeWidgets.h"

#include "shell/ListWidgets.h"
#include "startup/HomeHeader.h"
#include "startup/HomeRaidButtonEffect.h"
#include "startup/HomeRotationBannerScript.h"
#include "startup/HomeTelopNewsScript.h"
#include "startup/HomeToBattleScript.h"
#include "startup/LivingVessamor.h"

namespace game {

void registerHomeWidgets(LayoutLoader& layouts) {
    layouts.registerWidget<VessamorImageBase>("VessamorImageBase").extends<PictureSlot>();
    layouts.registerWidget<TapVoiceSoundPlayObject>("TapVoiceSoundPlayObject");
    layouts.registerWidget<LivingVessamor>("LivingVessamor")
        .attribute("picture", &LivingVessamor::picture)
        .attribute("blinking", &LivingVessamor::blinking)
        .attribute("pleased", &LivingVessamor::pleased)
        .attribute("touch", &LivingVessamor::touch);

    layouts.registerWidget<HomeHeader>("HomeHeader");
    // The attribute names differ from the fields: a layout writes "speed" and "loop".
    layouts.registerWidget<HomeTelopNewsScript>("HomeTelopNewsScript")
        .attribute("speed", &HomeTelopNewsScript::TelopSpeed)
        .attribute("loop", &HomeTelopNewsScript::isTelopLoop);
    // The effect looks up an Image on its own object in onCreate() and uses it unchecked, so the
    // two are registered together.
    layouts.registerWidget<HomeRaidButtonEffect>("HomeRaidButtonEffect").with<Image>();
    layouts.registerWidget<HomeToBattleScript>("HomeToBattleScript");

    layouts.registerWidget<HomeRotationBannerCurrentPositionMarkerManager>(
        "HomeRotationBannerCurrentPositionMarkerManager");
    // The list uses its marker without a null check, so a layout has to set this attribute,
    // spelled just as here.
    registerList<HomeRotationBannerScript, HomeRotationBannnerCell>(layouts,
                                                                    "HomeRotationBannerScript")
        .attribute("postionMarker", &HomeRotationBannerScript::postionMarker);
    layouts.loadStyle("layouts/HomeWidgets.xml");
}

}  // namespace game
