/*
 * Shows the missions of a tab as rows and receives their rewards. DataList builds the rows from
 * the pool and gives each a pointer to its list, through which a cell's receive button calls back.
 * Receiving one and receiving all both go through receiveRewards, which makes the call, shows what
 * came and publishes the event by which the screen refreshes.
 */
#include "meta/missions/MissionList.h"

#include <algorithm>

#include "common/dialogs/RewardMessage.h"
#include "net/Call.h"
#include "pool/player/ServiceReports.h"
#include "shell/screens/ScreenManager.h"
#include "shell/text/TextManager.h"

namespace game {
namespace {

// The parameters are taken by value, as the coroutine needs them after its co_await, when the
// caller's temporaries may be gone.
Routine<> receiveRewards(RpcMethod method, std::vector<std::string> ids, RewardMessage message) {
    const auto& serviceReports = poolOf<ServiceReports>();
    // Asked before the call, so the answer is from before the reply; it is acted on only once a
    // reply has come.
    bool checkAdjustFlag = serviceReports.CheckAdjustGuildJoinCheckNeed(ids);
    Reply reply = co_await call(method, ids);
    if (!reply) co_return ScreenManager::Instance().FetchAnew();

    if (checkAdjustFlag) serviceReports.callAdjustGuildJoin();
    // Where this reply names no rewards, the pool still has those of an earlier one.
    std::vector<data::anyreward> rewards;
    if (reply->anyreward_gets) rewards = poolOf<MissionQueries>().getMissionReceiveItemDataAll();
    message.isToPresentbox = reply->presents_modified.has_value();
    message.show(rewards);
    // Published last, so the message has been asked for before a listener reacts; ScreenMission
    // may answer with the daily reward's call.
    publish(ScreenMissionRefreshViewEvent());
}

}  // namespace

void MissionContentCell::onStart() {
    // The id is read at the tap and passed by value, so a cell that is given another mission later
    // doesn't change what was asked for.
    mButtonReceive->onClick(life(), [this] { start(life(), mListScript->SendReceive(mRewardId)); });
    mButtonConfirm->onClick(
        life(), [this] { poolOf<MissionQueries>().TransitionPage(mRelatedScreenName); });
}

void MissionContentCell::UpdateContent(const MissionContentCellData& data) {
    const MissionQueries::dataDummy_MissionData& mission = data.mission;
    mRewardId = mission.rewardId;
    mRelatedScreenName = mission.pageID;
    mListScript = data.mListScript;

    const TextManager& texts = TextManager::instance();
    mTextMissionName->setText(mission.name);
    mTextAchieveConditions->setText(mission.detail);
    mTextRewardName->setText(texts.GetItemName_CountAdd(mission.rewardName, mission.rewardNum));
    mTextProgress->setText(texts.Get("MISSION_PROGRESS") + std::to_string(mission.progressCurrent) +
                           "/" + std::to_string(mission.progressMax));
    // The max avoids a division by zero, and its double keeps the fraction: 3 of 10 gives 0.3,
    // where whole numbers would give 0.
    mGaugeProgress->setValue(mission.progressCurrent / std::max<double>(1, mission.progressMax));
    iconbase->UpdateContent(std::to_string(mission.rewardItemID), mission.rewardNum,
                            CityIconCellBase::ICONDISPLAYPATTERN_COUNT);

    bool isAchieved = mission.state == MissionQueries::ACHIEVEMENT;
    bool isReceived = mission.state == MissionQueries::RECEIVED;
    mAchievedObject->setActive(isAchieved);
    mButtonReceive->object().setActive(isAchieved);
    mAlreadyObject->setActive(isReceived);
    // Shown for the states other than ACHIEVEMENT and RECEIVED, so a row has either the receive
    // button, the mark for received or this button.
    mButtonConfirm->object().setActive(!isAchieved && !isReceived);
}

void MissionContentListScript::DataList() {
    std::vector<MissionContentCellData> rows;
    for (auto& mission : poolOf<MissionQueries>().getMissionDataList(mListMissionType)) {
        rows.push_back({std::move(mission), this});
    }
    showFromTop(std::move(rows));
}

int MissionContentListScript::GetReceivableRewardCount() const {
    // Counts the rows of the list, not the missions in the pool, so a change there shows only
    // after DataList.
    return static_cast<int>(std::ranges::count_if(cellData, [](const auto& row) {
        return row.mission.state == MissionQueries::ACHIEVEMENT;
    }));
}

Routine<> MissionContentListScript::SendReceive(int rewardId) {
    return receiveRewards(NetworkManager::callMissionRewardReceiveOne, {std::to_string(rewardId)},
                          {});
}

Routine<> MissionContentListScript::SendReceiveAll() {
    return receiveRewards(NetworkManager::callMissionRewardReceiveAll,
                          poolOf<MissionQueries>().getMissionRewardReceiveAllIds(mListMissionType),
                          {.isAll = true, .is_send_message = false, .is_block = true});
}

void MissionView::UpdateList() {
    // The list goes first, because isMarkerON counts its rows.
    mListScript->UpdateList();
    mButtonAllReceive->object().setActive(isMarkerON());
}

}  // namespace game
