/*
 * Shows a raid before the player joins it and leads from there into battle. OnEnabledScreen fills
 * the dialog from the pool and hands the start button to bossInfo, and countSorties then takes
 * booked sorties off the number left. A tap on the button runs sortie, which counts again, asks,
 * checks the time and changes to the quest screen.
 */
#include "characters/sortie/DialogSyutugekiReady.h"

#include "battle/BattleManager.h"
#include "net/Call.h"
#include "pool/samples/SampleQueries.h"
#include "records/replies/RaidRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void DialogSyutugekiReady::OnEnabledScreen() {
    const auto& pool = poolOf<RaidQueries>();
    const auto* given = argument<RaidQueries::RaidBossInfoParam>();
    auto raid = pool.getRaidBossInfoForSyutugekiReady();
    // Without an argument or a raid in the pool the dialog closes before any button is bound.
    if (!given || !raid) return close();
    param = *given;
    listRaidReward = pool.GetListRewardInMarshaling();

    ClosableDialog::OnEnabledScreen();
    closeWith({button_Cancel}, button_OutView);
    button_CheckReward->onClick(shown(), [this] {
        ScreenManager::Instance().AddDialog(ScreenName::RaidRewardConditionConfirm,
                                            ArgumentDialogRaidRewardConfirmList{listRaidReward});
    });
    button_RankingMore->onClick(
        shown(), [] { ScreenManager::Instance().AddDialog(ScreenName::RaidDamageRanking); });
    button_Syutugeki->onClick(shown(), [this] { start(shown(), sortie()); });

    showRanking();
    // Has to come before UpdateContent, which switches this button on or off.
    bossInfo->buttonLiveStart = button_Syutugeki;
    bossInfo->UpdateContent(*raid);
    // Last, because UpdateContent judges by the raid's own count. With 2 left and 2 booked it
    // enables the button, and this disables it again.
    countSorties();
}

// One that is booked counts as used.
void DialogSyutugekiReady::countSorties() {
    auto raid = poolOf<RaidQueries>().getRaidBossInfoForSyutugekiReady();
    int32_t booked = BattleManager::Instance().ReservedSorties(param.bossID);
    // Never below zero: 1 left with 2 booked gives 0.
    param.BattleCount = raid ? std::max(raid->BattleCount - booked, 0) : 0;
    text_RemainSyutugeki->setText(std::to_string(param.BattleCount));
    if (param.BattleCount < 1) button_Syutugeki->setInteractable(false);
}

void DialogSyutugekiReady::showRanking() {
    const auto& ranking = poolOf<PoolCore>().getPoolResult().marshaling->ranking;
    for (size_t i = 0; i < row_Ranking.size(); ++i) {
        // Rows beyond the ranking are hidden; with 2 entries the third row goes. Ranks start at 1.
        row_Ranking[i]->object().setActive(i < ranking.size());
        if (i >= ranking.size()) continue;
        const data::ranking& entry = ranking[i];
        row_Ranking[i]->Setup({static_cast<int32_t>(i) + 1, entry.like_musume, entry.damage,
                               entry.level, entry.uid, entry.name});
    }
    text_NothingAttack->object().setActive(ranking.empty());
    button_RankingMore->setInteractable(!ranking.empty());
}

Routine<> DialogSyutugekiReady::sortie() {
    const auto& pool = poolOf<RaidQueries>();
    auto raid = pool.getRaidBossInfoForSyutugekiReady();
    // Counted anew at the tap, as bookings may have changed since the dialog opened. A count of at
    // least 1 also shows that the pool has the raid, which the use of raid-> below depends on.
    countSorties();
    if (param.BattleCount < 1) co_return;
    if (!co_await ask("DIALOG_RAIDSYUTUGEKICONFIRM", {1, param.BattleCount})) co_return;
    // Checked after the question, since the raid can end while the player is still deciding.
    if (pool.getNowUnixTick() >= raid->TimeEnd) {
        co_await ask("DIALOG_RAID_CLOSED");
        co_return;
    }
    {
        InputLock lock;
        // The battle type is set before the change to the quest screen.
        BattleManager::Instance().SetBattleTypeStack(BattleStackData::Raid);
        co_await frames(1);
    }
    ScreenManager::Instance().ChangeScreen(ScreenName::Quest);
    close();
}

Routine<> DialogSyutugekiReady::requestSupport(int32_t type) {
    bool isSure =
        co_await ask(type == REQUESTSUPPORT_TYPE_UNION ? "DIALOG_RAIDREQUESTSUPPORTCONFIRM_UNION"
                                                       : "DIALOG_RAIDREQUESTSUPPORTCONFIRM_ALL",
                     {SampleQueries::getRaidBossNextRequestTime()});
    if (isSure) co_await call(NetworkManager::callRaidAssist, type);
}

}  // namespace game
