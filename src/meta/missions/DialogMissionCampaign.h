#pragma once

#include <array>

#include "meta/missions/CellShelf.h"
#include "meta/missions/MissionActiveDegreeReward.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

struct MissionCampaignRewardItemPartsCellData {
    using REWARD_STATUS = MissionActiveDegreeRewardData::REWARD_STATUS;
    // The texts of the days.
    static constexpr std::array DAY_TEXT_NAME{
        "MISSION_SCREEN_008", "MISSION_SCREEN_009", "MISSION_SCREEN_010", "MISSION_SCREEN_011",
        "MISSION_SCREEN_012", "MISSION_SCREEN_013", "MISSION_SCREEN_014", "MISSION_SCREEN_015",
        "MISSION_SCREEN_016", "MISSION_SCREEN_017"};

    REWARD_STATUS mRewardStatus{};
    int mRewardId = 0, mRewardItemNum = 0;
    int mDayNum = 1;
};

// One day of the campaign.
class MissionCampaignRewardItemPartsCell : public Component {
public:
    void SetRewardData(const MissionCampaignRewardItemPartsCellData& data);
    void DispRewardDetailText() {}  // a row has no more to tell

private:
    Label *mTextItemNum, *mTextDay;
    WIDGETS(mTextItemNum, mTextDay)
};

// The ten days of a mission campaign. No server tells of one: its values are its own.
class DialogMissionCampaign : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    CustomButton* mButtonAllOver;
    CellShelf* mItemListView;
    Label *mTextTodayActiveDegreeNum, *mTextRemainingTime;
    WIDGETS(mButtonAllOver, mItemListView, mTextTodayActiveDegreeNum, mTextRemainingTime)
};

}  // namespace game
