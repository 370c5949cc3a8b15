/*
 * Presents a boss from the dialog's `raidrec` and adds the level, name, lives left and rewards
 * that BattleManager holds, if they belong to the same raid. From then on a routine waits for the
 * raid to end while the buttons lead back, to the raid screens or to the reward list. Each way out
 * passes through `dismiss`, which also tells the pop-up queue that this raid has been dealt with.
 */
#include "events/raid/DialogRaidDiscovery.h"

#include "battle/BattleManager.h"
#include "engine/core/Log.h"
#include "events/raid/RaidParts.h"
#include "events/raid/ScreenRaidTop.h"
#include "net/KeepFresh.h"
#include "pool/battles/RaidRewards.h"
#include "pool/core/PopUpQueue.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterData.h"
#include "records/replies/RaidRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "startup/home/ScreenCityHome.h"

namespace game {

void DialogRaidDiscovery::OnEnabledScreen() {
    const auto* raid = argument<data::raidrec>();
    // Even with nothing to show, the queue is told and the screen removed, so an empty dialog
    // doesn't stay open.
    if (!raid) return dismiss();
    for (CustomButton* button : {button_Close, button_Ignore})
        button->onFirstClick(shown(), [this] { OnBackKey(); });
    button_OutView->setInteractable(false);
    button_LiveStart->onFirstClick(shown(), [this] { gotoLiveStart(); });
    // Can be pressed again and again, unlike the buttons that leave the dialog. The list is read
    // at the press, so it may be filled after this binding, as `showBoss` does.
    button_RewardCheck->onClick(shown(), [this] {
        ScreenManager::Instance().AddDialog(ScreenName::RaidRewardConditionConfirm,
                                            ArgumentDialogRaidRewardConfirmList{listRaidReward});
    });
    showBoss(*raid);
    start(shown(), closeWhenItEnds());

    // The home screen may exist without being in view; its marker is touched only while it is
    // active.
    auto* home = ScreenManager::Instance().GetScreen<ScreenCityHome>(ScreenName::CityHome);
    if (home && home->object().isActive()) home->SetMarkerStatus_Raid(true);
}

void DialogRaidDiscovery::showBoss(const data::raidrec& raid) {
    const auto& pool = poolOf<PlayerQueries>();
    // HP starts full, as `raidrec` is read here for its maximum alone. Name and level stay blank
    // unless the live below supplies them.
    RaidQueries::RaidBossInfoParam boss{.bossID = raid.raid_id,
                                        .bossDataID = raid.boss_id,
                                        .name = "",
                                        .level = 0,
                                        .curerntHP = raid.max_hp,
                                        .maxHP = raid.max_hp,
                                        .findPlayerID = pool.getPlayerID(),
                                        .findPlayerName = pool.getPlayerName(),
                                        .TimeStart = raid.start_time,
                                        .TimeEnd = raid.end_time,
                                        .TimeAssist = raid.assist_time};
    const auto& found = BattleManager::Instance().discoveredRaid;
    // BattleManager may still hold another raid, so the ids must match before its rewards or level
    // are used.
    bool isKnown = found && found->raid->raid_id == raid.raid_id;
    // Emptied first, so that rewards from an earlier showing can't stay. An empty list also
    // switches off the reward button at the end.
    listRaidReward.clear();
    if (isKnown) listRaidReward = rewardsOfRaid(pool, *found);
    if (isKnown && found->live) {
        boss.BattleCount = found->live->attack_left_num;
        boss.level = found->live->boss_level;
        if (const auto* row = pool.masterRow<&data::SD_root::raid_boss>(toNumber(raid.boss_id))) {
            boss.CharaId = row->chara_id;
            boss.name = row->name;
        }
    }
    bossInfo->IsDiscovery = true;
    bossInfo->buttonLiveStart = button_LiveStart;
    bossInfo->UpdateContent(boss);
    text_BossName->setText(boss.name);
    text_BattleCount->setText(text(boss.BattleCount));
    button_RewardCheck->setInteractable(!listRaidReward.empty());
}

// Unless she is looking at what it would bring.
Routine<> DialogRaidDiscovery::closeWhenItEnds() {
    // Both conditions must hold at the same check: a raid that ends beneath the reward dialog
    // closes this one only when it is in front again. The argument may be dereferenced, since the
    // routine is started only after it was found to be there.
    co_await until([this] {
        return ScreenManager::Instance().IsInFront(*this) &&
               poolOf<RaidQueries>().isRaidOver(*argument<data::raidrec>());
    });
    dismiss();
    wantNews(NetworkManager::callRaidBossInfoList);
}

void DialogRaidDiscovery::OnBackKey() {
    dismiss();
    // If the raid screen lies beneath, it asks for its raids again, so that the new boss can
    // appear there.
    if (ScreenRaidTop* top = ScreenRaidTop::ifShown()) top->SendRaidInfoAll();
}

void DialogRaidDiscovery::gotoLiveStart() {
    // Already on the raid screen, so no change of screen is needed: closing and refreshing is
    // enough.
    if (ScreenRaidTop::ifShown()) return OnBackKey();
    dismiss();
    ScreenManager::Instance().ChangeScreen(ScreenName::RaidBattleTop);
}

void DialogRaidDiscovery::dismiss() {
    // Comes before the removal, while the dialog still has its argument to hand over.
    poolOf<PopUpQueue>().resetNeedRaidDiscoveryView(argument<data::raidrec>());
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
