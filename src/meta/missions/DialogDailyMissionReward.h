#pragma once

#include <vector>

#include "common/icons/VessamorImageBase.h"
#include "engine/ui/Scroll.h"
#include "meta/login_bonus/LoginBonusCellBase.h"
#include "meta/missions/CellShelf.h"
#include "pool/rewards/MissionQueries.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// What a day of the daily reward's card shows.
struct DailyRewardCellData {
    using REWARD_STATE = MissionQueries::DAILYREWARD_STATE;
    REWARD_STATE mRewardState = MissionQueries::NOT_GOT;
    int mItemID = 0, mRewardNum = 0;
    int mDayNum = 0;  // from 1
};

// A day of that card. A tap tells what its reward is.
class DailyRewardCell : public LoginBonusCellBase {
public:
    void onStart() override;
    void SetData(const DailyRewardCellData& data);
    void OnClickedItemButton() const;

private:
    CustomButton* mButtonItem;
    WIDGETS(mButtonItem)
    DailyRewardCellData mRewardData;
};

// The stamp card of the daily reward. With the argument `true`, the last day earned is stamped
// before the player's eyes.
class DialogDailyMissionReward : public ScreenBase {
public:
    // Seconds until it can be closed.
    static constexpr double TIMESPAN_NOSTAMP = 0.5, TIMESPAN_STAMPEND = 2.5;

    void OnEnabledScreen() override;
    void OnBackKey() override;

private:
    void SetRewardItemData(
        const std::vector<MissionQueries::dataDummy_DailyRewardCellData>& rewards);
    void scrollTo(int day);  // from 0
    void TimerFinished();

    CustomButton* mButtonClose;
    ScrollView* mScroll;
    CellShelf* mRewardsListView;
    Label *mTextDailyRewardPeriod, *mTextDailyRewardNote, *mTextVessamorMessage, *mTextVessamorName;
    VessamorImageBase* mVessamorImage;
    WIDGETS(mButtonClose, mScroll, mRewardsListView, mTextDailyRewardPeriod, mTextDailyRewardNote,
            mTextVessamorMessage, mTextVessamorName, mVessamorImage)

    bool checkedspottutorial = false;  // it may close
    bool isGetEffectUse = false;
};

}  // namespace game
