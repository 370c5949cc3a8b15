/*
 * Registers with the layout loader the parts and lists from which the raid screens are built, and
 * makes the screen and its dialogs known through SCREEN. Each list goes in together with the type
 * of its cell, under the name given as a string, so a renamed class must not silently change that
 * string.
 */
#include "events/raid/RaidWidgets.h"

#include "events/raid/DialogRaidDamageRanking.h"
#include "events/raid/DialogRaidDiscovery.h"
#include "events/raid/DialogRaidRewardConfirmList.h"
#include "events/raid/DialogRaidRewardGet.h"
#include "events/raid/DialogRaidSelectSupport.h"
#include "events/raid/RaidResultGetItemList.h"
#include "events/raid/ScreenRaidTop.h"
#include "shell/Feature.h"

namespace game {

void installRaids(LayoutLoader& layouts) {
    layouts.registerWidget<RaidCurrentRankingPartsCtrl>("RaidCurrentRankingPartsCtrl");
    layouts.registerWidget<RaidTopMemberPartsCtrl>("RaidTopMemberPartsCtrl");
    registerList<RaidBossInfoListScript, RaidBossInfoCell>(layouts, "RaidBossInfoListScript");
    registerList<RaidRewardConfirmItemList, RaidRewardRankingContentCell>(
        layouts, "RaidRewardConfirmItemList");
    registerList<RaidDamageRankingContentListScript, RaidDamageRankingContentCell>(
        layouts, "RaidDamageRankingContentListScript");
    // The two item lists come from one template and share a cell type; only the question each puts
    // to the pool differs, hence two names.
    registerList<RaidResultGetItemList, LeftedResultGetItemCell>(layouts, "RaidResultGetItemList");
    registerList<RaidAttackResultGetItemList, LeftedResultGetItemCell>(
        layouts, "RaidAttackResultGetItemList");

    SCREEN(ScreenRaidTop);
    SCREEN(DialogRaidDiscovery);
    SCREEN(DialogRaidSelectSupport);
    SCREEN(DialogRaidRewardConfirmList);
    SCREEN(DialogRaidDamageRanking);
    SCREEN(DialogRaidRewardGet);
}

}  // namespace game
