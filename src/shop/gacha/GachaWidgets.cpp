/*
 * Ties the names used in layouts to the classes of the gacha, and the attribute names to the
 * fields they fill. The timeline's clips are registered first by a helper, then the list, the
 * page, its button and the performance. A name or attribute changed here must change in the
 * layouts too.
 */
#include "shop/gacha/GachaWidgets.h"

#include "shell/animation/EaseAttribute.h"
#include "shell/lists/ListWidgets.h"
#include "shop/gacha/GachaCategoryListScript.h"
#include "shop/gacha/GachaPage.h"
#include "shop/gacha/GachaPerformance.h"

namespace game {
namespace {

void registerTracks(LayoutLoader& layouts) {
    using Start = GachaLotPerformanceInitialize;
    using Rotate = GachaLotPerformanceRotate;
    layouts.registerWidget<Start>("GachaLotPerformanceInitialize")
        .attribute("gachaLotPerformanceToFine", &Start::gachaLotPerformanceToFine)
        .attribute("rtPanelGridLotContent_x10", &Start::rtPanelGridLotContent_x10);
    layouts.registerWidget<Rotate>("GachaLotPerformanceRotate")
        .attribute("power", &Rotate::power)
        .attribute("particleSystemLight", &Rotate::particleSystemLight)
        .attribute("particleSystemLightChild", &Rotate::particleSystemLightChild)
        .attribute("radiusDelay", &Rotate::radiusDelay)
        .attribute("radiusSizeStart", &Rotate::radiusSizeStart)
        .attribute("radiusSizeEnd", &Rotate::radiusSizeEnd)
        .attribute("radiusTime", &Rotate::radiusTime)
        .attribute("radiusEase", &Rotate::radiusEase);
    // The Image comes with it because onCreate puts the fading material on that Image.
    layouts.registerWidget<GachaLotPerformanceToFine>("GachaLotPerformanceToFine").with<Image>();
    layouts.registerWidget<GachaLotPerformanceStretch>("GachaLotPerformanceStretch");
    // These two have no code of their own, but the timeline's layout can only name what is
    // registered.
    layouts.registerWidget<GachaLotPerformanceOpenContent>("GachaLotPerformanceOpenContent");
    layouts.registerWidget<GachaLotPerformanceFinished>("GachaLotPerformanceFinished");
}

}  // namespace

void registerGachaWidgets(LayoutLoader& layouts) {
    using List = GachaCategoryListScript;
    registerTracks(layouts);
    registerList<List, GachaCategoryCell>(layouts, "GachaCategoryListScript")
        .attribute("up", &List::mImageListUp)
        .attribute("down", &List::mImageListDown);
    layouts.registerWidget<GachaPage>("GachaPage");
    layouts.registerWidget<GachaDrawButton>("GachaDrawButton").extends<CustomButton>();
    layouts.registerWidget<GachaRotationCtrl>("GachaRotationCtrl")
        .with<Image>()
        .attribute("angle", &GachaRotationCtrl::angle);
    // The field page has no attribute here: ScreenGacha sets it in Initialize, together with the
    // callbacks, since the page belongs to the screen's own widgets.
    layouts.registerWidget<GachaPerformance>("GachaPerformance")
        .attribute("lotContentTemplate", &GachaPerformance::lotContentTemplate)
        .attribute("iconCellTemplate", &GachaPerformance::iconCellTemplate)
        .attribute("litTemplate", &GachaPerformance::litTemplate)
        .attribute("pieceEffectTemplate", &GachaPerformance::pieceEffectTemplate)
        .attribute("imageCover_2", &GachaPerformance::imageCover_2);
}

}  // namespace game
