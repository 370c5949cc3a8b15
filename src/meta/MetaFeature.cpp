#include "meta/MetaFeature.h"

#include "meta/login_bonus/LoginBonusScreen.h"
#include "meta/missions/MissionWidgets.h"
#include "meta/Screens.h"
#include "shell/Feature.h"

namespace game {

void installMeta(const Feature& feature) {
    LoginBonusScreen::install(feature.layouts);
    registerMissionWidgets(feature.layouts);
    SCREEN(ScreenMission);
    SCREEN(DialogDailyMissionReward);
    SCREEN(DialogMissionCampaign);
}

}  // namespace game
