/*
 * Makes known the widgets, lists and screens for missions, presents, login bonuses, the profile
 * and the settings. installMeta is the one entry from outside; it registers the first two groups
 * directly and leaves the rest to the two helpers above it.
 */
#include "meta/MetaFeature.h"

#include "meta/login_bonus/LoginBonusScreen.h"
#include "meta/missions/MissionWidgets.h"
#include "meta/rewards/LeftedResultGetItemList.h"
#include "meta/Screens.h"
#include "shell/Feature.h"

namespace game {
namespace {

void installRewards(LayoutLoader& layouts) {
    // One list class serves three names, each with its own cell type, so the name a layout uses
    // decides how its presents look.
    registerList<PresentListScript, PresentUketoriCell>(layouts, "PresentUketoriListScript");
    registerList<PresentListScript, PresentMessageCell>(layouts, "PresentMessageListScript");
    registerList<PresentListScript, PresentRirekiCell>(layouts, "PresentRirekiListScript");
    registerList<LeftedResultGetItemList, LeftedResultGetItemCell>(layouts,
                                                                   "LeftedResultGetItemList");
    // Lets a layout set mItemPartsObject through the attribute "earnedItem".
    layouts.registerExtra<LeftedResultRarityGroup>().attribute(
        "earnedItem", &LeftedResultRarityGroup::mItemPartsObject);

    SCREEN(ScreenPresent);
    SCREEN(DialogItemGet);
    SCREEN(ScreenItemDetailCommon);
    SCREEN(DialogLeftedResult);
    SCREEN(DialogVSLiveRewardGet);
}

void installProfileAndSettings(LayoutLoader& layouts) {
    registerList<AutoEquipSellList, AutoEquipSellListCell>(layouts, "AutoEquipSellList");

    SCREEN(DialogPlayerInfo);
    SCREEN(DialogPlayerNameChange);
    SCREEN(DialogNewPlayerNameChange);
    SCREEN(DialogPlayerMessageChange);

    SCREEN(DialogSoundSetting);
    SCREEN(DialogGameSetting);
    SCREEN(DialogHelp);
    SCREEN(DialogImportantSubjects);
    SCREEN(DialogConfirmingCampaign);
}

}  // namespace

void installMeta(const Feature& feature) {
    // Has no SCREEN line here because one class stands for several screen ids, which install adds
    // itself.
    LoginBonusScreen::install(feature.layouts);
    registerMissionWidgets(feature.layouts);
    SCREEN(ScreenMission);
    SCREEN(DialogDailyMissionReward);
    SCREEN(DialogMissionCampaign);
    installRewards(feature.layouts);
    installProfileAndSettings(feature.layouts);
}

}  // namespace game
