#include "events/raid/RaidWidgets.h"

#include "events/raid/RaidParts.h"
#include "shell/Feature.h"

namespace game {

void installRaids(LayoutLoader& layouts) {
    layouts.registerWidget<RaidCurrentRankingPartsCtrl>("RaidCurrentRankingPartsCtrl");
}

}  // namespace game
