/*
 * Fills a tab with raids from the pool and lets the player act on each. The list gives its rows
 * and a pointer to itself to the cells; a cell copies its row into `info`, and its buttons, bound
 * only once, work from that copy. Taking part and fetching a reward go to the server first and
 * open a dialog with the answer, while asking for support opens its dialog directly. That dialog
 * reports back through UpdateShareArea.
 */
#include "events/raid/RaidBossInfoList.h"

#include "common/widgets/Countdown.h"
#include "engine/core/Log.h"
#include "events/raid/DialogRaidSelectSupport.h"
#include "events/raid/RaidParts.h"
#include "net/Call.h"
#include "records/replies/RaidRecords.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void RaidBossInfoListScript::DataListSet(RaidQueries::RAIDTOP_TAB tab) {
    std::vector<RaidBossInfoCellData> rows;
    for (auto& raid : poolOf<RaidQueries>().getRaidBossInfoListWithFilter(tab))
        rows.push_back({std::move(raid), tab});
    // Set before the rows are shown, so that a cell has its list by the time its support button
    // can be pressed.
    SetContext(this);
    showFromTop(std::move(rows));
}

void RaidBossInfoListScript::UpdateShareArea(const std::string& raidId, int32_t shareAreaType) {
    // Changes the rows already held and redraws them, without filtering the pool again.
    for (RaidBossInfoCellData& row : cellData) {
        if (row.Info.bossID == raidId) row.Info.shareAreaType = shareAreaType;
    }
    UpdateContents();
}

void RaidBossInfoCell::onStart() {
    // Bound for the life of the cell, not for one row. Handlers read `info` when pressed, so a
    // cell that has been given another row acts on the raid it shows now.
    button_Syutugeki->onClick(life(), [this] { start(life(), sendRaidMarshaling(info)); });
    button_GetReward->onClick(life(), [this] { start(life(), sendGetReward()); });
    button_SupportRequest->onClick(life(), [this] {
        ScreenManager::Instance().AddDialog(ScreenName::RaidSelectSupport,
                                            ArgumentDialogRaidSelectSupport{info.bossID, mList});
    });
}

// --- what it shows ---

void RaidBossInfoCell::UpdateContent(const RaidBossInfoCellData& itemData) {
    info = itemData.Info;
    text_BossName->setText(info.name);
    text_BossLevel->setText(text(info.level));
    showBoss(*image_BossFace, *image_Boss, info.CharaId);
    showTime();
    showHP();
    showDiscoverer();

    // The tab decides which part is seen, not the state of the raid.
    bool isFinished = itemData.FilterTab == RaidQueries::RAIDTOP_TAB_FINISHED;
    obj_Running->setActive(!isFinished);
    obj_Finished->setActive(isFinished);
    text_BattleCount->setText(text(info.BattleCount));
    const auto& overview = poolOf<PoolCore>().getPoolResult().info_all;
    // The time limit for fetching rewards is the end of the event, the same for each finished row,
    // and can't be told without the overview.
    if (!isFinished || !overview) return;
    text_GetRewardLimit->setText(
        TextManager::instance().getOr("RAIDTOP_LIST_GETREWARDLIMIT", "Time Limit : {0}",
                                      {TextManager::getTimeStampText(overview->event_end_time)}));
}

void RaidBossInfoCell::showTime() {
    // Stops the countdown of the raid this cell showed before; otherwise two would write to the
    // same label, and the old one could switch off the buttons of the new raid.
    disposableTimeDecrement.clear();
    showRunning(info.curerntHP > 0);
    // A beaten boss is over whatever time is left, so no countdown starts.
    if (info.curerntHP <= 0) return;
    start(
        disposableTimeDecrement,
        countDown(*text_RemainTime, info.TimeEnd, [this] { showRunning(false); }, kTicksOfASecond));
}

// Called both when a row is set and when its countdown runs out, so the label and the two buttons
// change together.
void RaidBossInfoCell::showRunning(bool isRunning) {
    const TextManager& texts = TextManager::instance();
    text_RemainTitle->setText(isRunning ? texts.getOr("RAIDTOP_LIST_TIME_TITLE_REMAIN", "Remain")
                                        : texts.getOr("RAIDTOP_LIST_TIME_TITLE_OVER", "Over"));
    text_RemainTime->object().setActive(isRunning);
    button_Syutugeki->setInteractable(isRunning);
    button_SupportRequest->setInteractable(isRunning);
}

void RaidBossInfoCell::showHP() {
    text_HP->setText(TextManager::longToStringComma(info.curerntHP));
    text_HPMax->setText(TextManager::longToStringComma(info.maxHP));
    // Divided as floats, since whole numbers would give 0 for anything below full: 250 of 1000 HP
    // gives 0.25, which UpdateGaugeColor paints red.
    slider_HP->amount = static_cast<float>(info.curerntHP) / static_cast<float>(info.maxHP);
    UpdateGaugeColor(*slider_HP, slider_HP->amount);

    bool isOver = RaidQueries::isRaidBossDefeated(info);
    image_Ready->setActive(!isOver);
    image_Defeated->setActive(isOver);
    // Needs a raid still open and at least one live left for it.
    image_MarkerLive->setActive(!isOver && info.BattleCount > 0);
    text_Outcome->setText(TextManager::instance().Get(info.State == RaidQueries::RaidState::TimeOver
                                                          ? "RAIDTOP_LIST_TIMEOVER"
                                                          : "RAIDTOP_LIST_DEFEATED"));
}

void RaidBossInfoCell::showDiscoverer() {
    const TextManager& texts = TextManager::instance();
    // 0 means that the player found this boss, and only then can she ask for support.
    bool isHers = info.AssistWith == 0;
    text_FindPlayerName->setText(info.findPlayerName);
    text_ShareArea->setText(texts.getRaidBossShareAreaText(info.shareAreaType));
    text_AssistWith->setText(texts.getRaidBossAssistWithText(info.AssistWith));
    button_SupportRequest->object().setActive(isHers);
    // Exactly one of these three is active. Her own raid shows the first whatever its share area;
    // for another's raid, every area but Guild counts as everyone.
    obj_DiscovererSelf->setActive(isHers);
    obj_DiscovererGroup->setActive(!isHers && info.shareAreaType == Guild);
    obj_DiscovererEveryone->setActive(!isHers && info.shareAreaType != Guild);
}

// --- its calls ---

Routine<> RaidBossInfoCell::sendRaidMarshaling(RaidQueries::RaidBossInfoParam chosen) {
    // `chosen` is a copy, because the cell may be given another row while the call is under way;
    // the dialog must open for the raid that was pressed.
    Reply reply = co_await call(NetworkManager::callRaidMarshaling, chosen.bossID);
    // An answer without the record gets a message of its own. A failed call does nothing more
    // here.
    if (reply && reply->marshaling) {
        ScreenManager::Instance().AddDialog(ScreenName::RaidSyutugekiReady, chosen);
    } else if (reply) {
        co_await ask("DIALOG_RAID_NO_ANSWER");
    }
}

Routine<> RaidBossInfoCell::sendGetReward() {
    Reply reply = co_await call(NetworkManager::callRaidBossGetReward, info.bossID);
    // Handled like the call above: the dialog opens only with a receipt to show.
    if (reply && reply->reward_receipt) {
        ScreenManager::Instance().AddDialog(ScreenName::RaidRewardGet, *reply->reward_receipt);
    } else if (reply) {
        co_await ask("DIALOG_RAID_NO_ANSWER");
    }
}

Routine<> RaidBossInfoCell::sendRaidAssist() {
    Reply reply = co_await call(NetworkManager::callRaidAssist, 0);
    // Opened without an argument, the dialog has an empty RaidId, for which it counts no wait.
    if (reply) ScreenManager::Instance().AddDialog(ScreenName::RaidSelectSupport);
}

}  // namespace game
