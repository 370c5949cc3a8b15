/*
 * Makes the character pages known to the rest of the program: widgets and lists go to the layout
 * loader, dialogs and screens to the screen table. installCharacters is the way in and works group
 * by group, with the shared widgets first, then teams, camp and growth. In each group, registering
 * widgets comes before adding the screens that follow.
 */
#include "characters/CharactersFeature.h"

#include "characters/camp/CampWidgets.h"
#include "characters/growth/GrowthWidgets.h"
#include "characters/Screens.h"
#include "characters/sortie/DialogSyutugekiReady.h"
#include "characters/widgets/CharacterWidgets.h"
#include "shell/Feature.h"
#include "shell/screens/ScreenName.h"

namespace game {
namespace {

void installTeams(LayoutLoader& layouts) {
    layouts.registerWidget<HenseiSlotCell>("HenseiSlotCell");
    layouts.registerWidget<HenseiCharaSelectCell>("HenseiCharaSelectCell");
    registerList<HenseiUnitViewList, HenseiUnitViewCell>(layouts, "HenseiUnitViewList");
    // Ties the attribute "preview" to the list's member mHenseiCharaSelectCell, so the string and
    // the member belong together.
    registerList<HenseiCharaSelect, HenseiCharaSelectIconCell>(layouts, "HenseiCharaSelect")
        .attribute("preview", &HenseiCharaSelect::mHenseiCharaSelectCell);
    SCREEN(DialogHensei);
    SCREEN(DialogHenseiVessamorKirikae);
    SCREEN(DialogSelectBuilding);
    SCREEN(DialogBuildingDetail);

    layouts.registerWidget<RaidBossInfoPartsForSyutugekiReady>(
        "RaidBossInfoPartsForSyutugekiReady");
    // SCREEN takes one name for both class and screen. This class goes by another name in the
    // table, RaidSyutugekiReady, so it is added by hand.
    ScreenTable::add<DialogSyutugekiReady>(ScreenName::RaidSyutugekiReady);
}

}  // namespace

void installCharacters(const Feature& feature) {
    registerCharacterWidgets(feature.layouts);
    installTeams(feature.layouts);
    registerCampWidgets(feature.layouts);
    SCREEN(ScreenJinei);
    SCREEN(DialogVessamorKirikae);
    SCREEN(DialogHenseiSortSetting);

    registerGrowthWidgets(feature.layouts);
    SCREEN(DialogVessamorIkuseiExecution);
    SCREEN(DialogVessamorAwakeExecutionConfirm);
    SCREEN(DialogIkuseiItemChangeConsumeNumber);
    SCREEN(DialogVessamorLevelUp);
    SCREEN(DialogVessamorAwakeComplete);
    SCREEN(ScreenIkusei);
    SCREEN(DialogIkuseiVessamorKirikae);
    SCREEN(DialogVessamorDetail);
    SCREEN(DialogVessamorStatus);
    SCREEN(ScreenVoiceReleaseConditions);
    SCREEN(DialogVessamorPictureBook);
    SCREEN(DialogVessamorActivityRatioRanking);
}

}  // namespace game
