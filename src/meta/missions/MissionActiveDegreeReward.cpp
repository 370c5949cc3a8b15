/*
 * Shows one step of a reward track and sends the request that receives it. SetRewardData keeps the
 * step's id and shows the button or mark that fits its status; a later tap sends the id kept at
 * that moment.
 */
#include "meta/missions/MissionActiveDegreeReward.h"

#include "net/Call.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

void MissionActiveDegreeReward::onStart() {
    // The campaign button is optional, and where it exists the receive button gets no handler.
    if (mButtonOpenCampaignDialog) {
        (*mButtonOpenCampaignDialog)->onClick(life(), OpenCampaignDialog);
    } else {
        mButtonRewardReceive->onClick(life(), [this] { SendReceive(mRewardId); });
    }
}

void MissionActiveDegreeReward::SetRewardData(const MissionActiveDegreeRewardData& data) {
    using Data = MissionActiveDegreeRewardData;
    mRewardId = data.mRewardId;
    mTextActiveDegreeNum->setText(std::to_string(data.mActiveDegreeNum));
    RewardStatus = data.mRewardStatus;
    // A status outside the enum leaves the three objects below as they were; the id and the number
    // have been taken over by then.
    if (RewardStatus < Data::ACHIEVEMENT || RewardStatus > Data::NOT_ACHIEVED) return;
    mButtonRewardReceive->object().setActive(RewardStatus == Data::ACHIEVEMENT);
    mReceivedObject->setActive(RewardStatus == Data::RECEIVED);
    mNotAchievedObject->setActive(RewardStatus == Data::NOT_ACHIEVED);
}

void MissionActiveDegreeReward::OpenCampaignDialog() {
    ScreenManager::Instance().AddDialog(ScreenName::DialogMissionCampaign);
}

void MissionActiveDegreeReward::SendReceive(int rewardId) {
    start(life(), call(NetworkManager::callMissionActiveDegreeRewardReceiveOne, rewardId));
}

}  // namespace game
