/*
 * Shows a campaign card whose degree, time left and reward count are constants here, with nothing
 * read from a pool. OnEnabledScreen adds a cell for each entry of DAY_TEXT_NAME, and the cell
 * writes its own two labels.
 */
#include "meta/missions/DialogMissionCampaign.h"

#include "shell/text/TextManager.h"

namespace game {
namespace {

using Day = MissionCampaignRewardItemPartsCellData;
constexpr int kActiveDegree = 75, kRewardsADay = 10;
constexpr const char* kTimeLeft = "99日99時間99分";

}  // namespace

void MissionCampaignRewardItemPartsCell::SetRewardData(const Day& data) {
    const TextManager& texts = TextManager::instance();
    mTextItemNum->setText(texts.GetConbineText("SHOP_DIALOG_033", {data.mRewardItemNum}));
    // Days count from 1, so day 1 takes entry 0. A day outside 1 to 10 makes at() throw.
    mTextDay->setText(texts.Get(Day::DAY_TEXT_NAME.at(data.mDayNum - 1)));
}

void DialogMissionCampaign::OnEnabledScreen() {
    closeWith({mButtonAllOver});
    const TextManager& texts = TextManager::instance();
    mTextTodayActiveDegreeNum->setText(texts.GetConbineText("SHOP_DIALOG_033", {kActiveDegree}));
    mTextRemainingTime->setText(texts.GetConbineText("SHOP_DIALOG_010", {kTimeLeft}));
    mItemListView->clear();
    for (int day = 1; day <= std::ssize(Day::DAY_TEXT_NAME); ++day) {
        mItemListView->add<MissionCampaignRewardItemPartsCell>().SetRewardData(
            {MissionActiveDegreeRewardData::NOT_ACHIEVED, day, kRewardsADay, day});
    }
}

}  // namespace game
