/*
 * Copies values out of the pool into properties that screens can follow, and turns the state after
 * a reply into chat and footer events. Check_ModifiedView leaves the properties alone;
 * setReactivePropertys fills them, and amendPlayer calls it after a local change. What is kept
 * from one call to the next is guildIDTmp, so that the chat changes rooms only when the guild
 * differs from the one remembered.
 */
#include "pool/core/ViewChanges.h"

#include "pool/core/Neighbours.h"
#include "pool/core/PoolEvents.h"
#include "pool/DataPoolManager.h"
#include "records/replies/GuildRecords.h"

namespace game {
namespace {

void showBadge(FooterEvent::MENU menu, bool isOn) {
    publish(FooterEvent{menu, isOn ? FooterEvent::ON : FooterEvent::OFF});
}

}  // namespace

void ViewChanges::setReactivePropertys() {
    const DataPoolManager& pool = all();
    RP_PlayerName.set(pool.getPlayerName());
    RP_PlayerLevel.set(pool.getPlayerLevel());
    RP_GameMoney.set(pool.getGameMoney());
    RP_TotalPower.set(pool.getTotalPower());
    RP_RealMoneyCoin.set(pool.getRealMoneyCoin());
    RP_StageId.set(pool.GetEstimateStageID());
    RP_CurrentStageId.set(pool.getCurrentStageId());
    RP_VessamorCount.set(pool.getVessamorCount());
    RP_BossDefeatCount.set(pool.checkClearAchivement_BossWinCount());
}

// amend writes straight into the pooled record, so poolChanged has to come before the properties
// are read from the pool again.
void ViewChanges::amendPlayer(const std::function<void(data::pcrec&)>& amend) {
    const auto& pc = getPoolResult().pc;
    if (!pc) return;  // she has left for the title
    amend(*pc);
    poolChanged();
    setReactivePropertys();
}

void ViewChanges::Check_ModifiedView(bool refresh, const data::responsebody* latestResponse) {
    DataPoolManager& pool = all();
    pool.checkNeedLevelUp();
    pool.checkNeedVipLevelUp();
    Connected<TutorialProgress>::get().UpdateSequenceID();

    std::string guild = pool.getGuildIDForChat();
    // The pooled guild is also emptied for some calls; only the server can say that she has none.
    const auto* told = latestResponse ? latestResponse->union_.get() : nullptr;
    // An empty guild counts only when the reply carries `our` in union_: with "12" remembered, an
    // empty id after another kind of reply leaves the chat where it is.
    if (guild != guildIDTmp && (!guild.empty() || (told && told->our))) {
        guildIDTmp = guild;
        Connected<ChatClient>::get().ChangeRoom(1, guild);
    }

    publish(FooterEvent{FooterEvent::QUEST, pool.isBossChallenge() ? FooterEvent::QUESTBOSSON
                                                                   : FooterEvent::QUESTBOSSOFF});
    showBadge(FooterEvent::SOUKO, pool.isActiveIkuseiItemMarker());
    showBadge(FooterEvent::TOP, pool.isHomeMarker());
    if (refresh) Connected<ChatClient>::get().CheckFooterMarker();
    bool isEquipChanged =
        refresh ||
        (latestResponse && (latestResponse->equips_modified || latestResponse->equips_deleted));
    bool isPlaying = getPoolResult().agents && getPoolResult().items;  // their whole state is here
    // Without a reply, only refresh or a pool with both agents and items gets this badge
    // published; otherwise no event goes out, not even OFF.
    if (isEquipChanged || isPlaying) {
        showBadge(FooterEvent::JINEI,
                  pool.CheckUpEquipHave() || pool.isActiveIkuseiVessamorMarker() ||
                      pool.isAvailableHensei(TYPE_HOUCHI) || pool.isAvailableHensei(TYPE_PVP) ||
                      pool.isAvailableHensei(TYPE_RAID));
    }
    if (refresh || isPlaying) showBadge(FooterEvent::GACHA, pool.isGachaMarker());
    if (latestResponse && latestResponse->presents_modified) {
        publish(ScreenMissionReceiveToPresentBoxEvent());
    }
}

}  // namespace game
