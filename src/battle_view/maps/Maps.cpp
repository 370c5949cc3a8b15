/*
 * Registers what the layouts of the maps refer to by name, and then the screens and dialogs
 * themselves.
 */
#include "battle_view/maps/Maps.h"

#include "battle_view/maps/DialogChangeStageConfirm.h"
#include "battle_view/maps/DialogConsumeBossChallengeTickets.h"
#include "battle_view/maps/DialogPurchaseBossChallengeRights.h"
#include "battle_view/maps/ScreenBattleAreaSelect.h"
#include "battle_view/maps/ScreenBattleStageSelect.h"

namespace game {

void installMaps(const Feature& feature) {
    LayoutLoader& layouts = feature.layouts;
    // The attributes hand the view the two templates from which addIcon and addMarker make their
    // copies.
    layouts.registerWidget<MapView>("MapView")
        .attribute("icon", &MapView::mMapObjectTemplate)
        .attribute("marker", &MapView::mCurrentMarkerTemplate);
    // Each list is registered together with the type of its cells, which must take the same data
    // as the list.
    registerList<AreaSelectList, AreaSelectPartsCell>(layouts, "AreaSelectList");
    registerList<StageSelectList, StageSelectPartsCell>(layouts, "StageSelectList");
    registerList<StageDropItemList, StageDropItemCell>(layouts, "StageDropItemList");

    SCREEN(ScreenBattleAreaSelect);
    SCREEN(ScreenBattleStageSelect);
    SCREEN(DialogChangeStageConfirm);
    SCREEN(DialogPurchaseBossChallengeRights);
    SCREEN(DialogConsumeBossChallengeTickets);
}

}  // namespace game
