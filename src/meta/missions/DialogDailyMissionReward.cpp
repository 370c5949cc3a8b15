/*
 * Fills a stamp card with a cell for each day's reward and scrolls it to the day reached.
 * OnEnabledScreen reads the card from the pool, builds the cells and starts a timer, and closing
 * is refused until that timer has run. A screen argument of true, kept in isGetEffectUse, leaves
 * the day just earned to be stamped in view and makes the wait longer. A tap on a cell opens the
 * item's detail dialog from the data that SetData kept.
 */
#include "meta/missions/DialogDailyMissionReward.h"

#include "common/icons/ScreenItemDetailCommonParam.h"
#include "engine/ui/Groups.h"
#include "pool/DataPoolManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void DailyRewardCell::onStart() {
    mButtonItem->onClick(life(), [this] { OnClickedItemButton(); });
}

void DailyRewardCell::SetData(const DailyRewardCellData& data) {
    mRewardData = data;
    // A state other than GOT and GETNOW shows as not yet got.
    Status status = data.mRewardState == MissionQueries::GOT      ? LOGINBONUSCELL_STATUS_GETTED
                    : data.mRewardState == MissionQueries::GETNOW ? LOGINBONUSCELL_STATUS_GETNOW
                                                                  : LOGINBONUSCELL_STATUS_NOGET;
    UpdateContent(TextManager::instance().GetConbineText("DAY_NUMBER_V", {data.mDayNum}),
                  std::to_string(data.mItemID), data.mRewardNum, status, 0);
}

void DailyRewardCell::OnClickedItemButton() const {
    ITEMICONDATA item = DataPoolManager::GetInstance().getItemIconDataByItemID(mRewardData.mItemID);
    ScreenManager::Instance().AddDialog(
        ScreenName::ItemDetailCommon,
        ScreenItemDetailCommonParam{std::to_string(mRewardData.mItemID), item.name, item.explain});
}

void DialogDailyMissionReward::OnEnabledScreen() {
    checkedspottutorial = false;
    // A missing argument counts as false. The flag must be set before SetRewardItemData, which
    // reads it to choose the state of a cell.
    isGetEffectUse = argument<bool>() && *argument<bool>();
    mButtonClose->onClick(shown(), [this] { OnBackKey(); });

    const DataPoolManager& pool = DataPoolManager::GetInstance();
    MissionQueries::dataDummy_DailyRewardAllData card = pool.getDailyRewardAllData();
    SetRewardItemData(card.rewards);
    mTextDailyRewardPeriod->setText(
        pool.getCurrentDailyRewardData()
            ? TextManager::instance().GetConbineText(
                  "START_END", {TextManager::getTimeStampText(card.startTimeStamp),
                                TextManager::getTimeStampText(card.endTimeStamp)})
            : "");
    mTextDailyRewardNote->setText(card.timeexplain);
    mTextVessamorMessage->setText(card.vessamorgetexplain);
    mTextVessamorName->setText(pool.getVessamorName(card.pickUpVessamorId));
    mVessamorImage->show(pool.getDailyMissionVessamorGraPath(card.pickUpVessamorId));

    if (isGetEffectUse) LoginBonusCellBase::soundStamp(life());
    after(shown(), isGetEffectUse ? TIMESPAN_STAMPEND : TIMESPAN_NOSTAMP,
          [this] { TimerFinished(); });
}

void DialogDailyMissionReward::SetRewardItemData(
    const std::vector<MissionQueries::dataDummy_DailyRewardCellData>& rewards) {
    mRewardsListView->clear();
    int latest = 0;
    for (const auto& day : rewards) {
        // Ends as the index, from 0, of the last listed day that isn't NOT_GOT: with days 1 to 3
        // GOT and day 4 GETNOW it is 3. With no such day it stays 0, the first row.
        if (day.isGot != MissionQueries::NOT_GOT) latest = day.dayNum - 1;
        bool isStampedAlready = day.isGot == MissionQueries::GETNOW && !isGetEffectUse;
        mRewardsListView->add<DailyRewardCell>().SetData(
            {isStampedAlready ? MissionQueries::GOT : day.isGot, day.rewardItemID, day.rewardNum,
             day.dayNum});
    }
    scrollTo(latest);
}

// A row that stands as far down in the view as it does on the card always shows whole.
void DialogDailyMissionReward::scrollTo(int day) {
    Group& grid = *mRewardsListView->object().get<Group>();
    grid.arrange();
    int row = day / grid.columns;
    int lastRow = (static_cast<int>(grid.object().childCount()) - 1) / grid.columns;
    // The first row gives 1 and the last gives 0: with 10 cells in 4 columns lastRow is 9 / 4 = 2,
    // so index 5, in row 1, gives 0.5. The max keeps a card of a single row from dividing by zero.
    mScroll->setPosition({0, 1 - static_cast<float>(row) / std::max(1, lastRow)});
}

void DialogDailyMissionReward::TimerFinished() {
    DataPoolManager::GetInstance().checkAndOpenSpotTutorial_MISSION_DAILYREWARD();
    checkedspottutorial = true;
}

void DialogDailyMissionReward::OnBackKey() {
    // A press before TimerFinished has run is dropped, not kept for later.
    if (checkedspottutorial) ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
