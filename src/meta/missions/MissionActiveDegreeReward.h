#pragma once

#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "shell/widgets/CustomButton.h"

namespace game {

struct MissionActiveDegreeRewardData {
    enum REWARD_STATUS : int { ACHIEVEMENT, RECEIVED, NOT_ACHIEVED };
    REWARD_STATUS mRewardStatus = ACHIEVEMENT;
    int mRewardId = 0;
    int mActiveDegreeNum = 0;  // that the step needs
};

// One step of a track of rewards for being active. With style="campaign" it has a button that leads
// to the campaign, and receives nothing.
class MissionActiveDegreeReward : public Component {
public:
    MissionActiveDegreeRewardData::REWARD_STATUS RewardStatus{};

    void onStart() override;
    void SetRewardData(const MissionActiveDegreeRewardData& data);
    static void OpenCampaignDialog();
    void SendReceive(int rewardId);

private:
    Label* mTextActiveDegreeNum;
    CustomButton* mButtonRewardReceive;
    std::optional<CustomButton*> mButtonOpenCampaignDialog;
    Object *mReceivedObject, *mNotAchievedObject;
    WIDGETS(mTextActiveDegreeNum, mButtonRewardReceive, mButtonOpenCampaignDialog, mReceivedObject,
            mNotAchievedObject)
    int mRewardId = 0;
};

}  // namespace game
