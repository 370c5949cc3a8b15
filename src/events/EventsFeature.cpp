/*
 * Registers the widgets, lists and screens of the events; raids and the world live have installers
 * of their own, which are handed the layouts.
 */
#include "events/EventsFeature.h"

#include "events/gvg/WorldLive.h"
#include "events/pvp/PvpLists.h"
#include "events/raid/RaidWidgets.h"
#include "events/Screens.h"
#include "events/widgets/RankingWidgets.h"
#include "shell/Feature.h"

namespace game {

void installEvents(const Feature& feature) {
    registerRankingWidgets(feature.layouts);
    installRaids(feature.layouts);
    installWorldLive(feature.layouts);

    registerPvpLists(feature.layouts);
    SCREEN(ScreenPvpTop);
    SCREEN(DialogPvpRewardConfirmList);
    SCREEN(ScreenFestival);
}

}  // namespace game
