#pragma once

#include <string>

#include "common/icons/CityIconCellBase.h"
#include "engine/ui/Slider.h"
#include "pool/rewards/MissionQueries.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"

namespace game {

class MissionContentListScript;

// Rewards have been received: what the mission screen shows is old.
struct ScreenMissionRefreshViewEvent {};

// One row of a tab.
struct MissionContentCellData {
    enum MISSION_TYPE { DAILY = 1, MAIN, EVENT };  // the tabs of the master data
    using MISSION_STATE = MissionQueries::MISSION_STATE;

    MissionQueries::dataDummy_MissionData mission;
    MissionContentListScript* mListScript = nullptr;
};

// A mission with its reward, and the button that receives it or leads to where it is done.
class MissionContentCell : public QmrListViewCell<MissionContentCellData> {
public:
    void onStart() override;
    void UpdateContent(const MissionContentCellData& data) override;

private:
    CustomButton *mButtonReceive, *mButtonConfirm;
    Object *mAlreadyObject, *mAchievedObject;
    Label *mTextMissionName, *mTextAchieveConditions, *mTextRewardName, *mTextProgress;
    Slider* mGaugeProgress;
    CityIconCellBase* iconbase;
    WIDGETS(mButtonReceive, mButtonConfirm, mAlreadyObject, mAchievedObject, mTextMissionName,
            mTextAchieveConditions, mTextRewardName, mTextProgress, mGaugeProgress, iconbase)

    int mRewardId = 0, mRelatedScreenName = 0;
    MissionContentListScript* mListScript = nullptr;
};

// The missions of one tab, and the receiving of their rewards.
class MissionContentListScript : public QmrListView<MissionContentCellData> {
public:
    MissionContentCellData::MISSION_TYPE mListMissionType = MissionContentCellData::MAIN;

    void DataList();  // anew from the pool, and from its top
    void UpdateList() { DataList(); }
    int GetListCount() const { return getCellDataCount(); }
    int GetReceivableRewardCount() const;

    // Both tell the player what has come, and publish a ScreenMissionRefreshViewEvent; after a
    // refusal the screen fetches anew. A row's cell may show another mission before the reply is
    // there.
    Routine<> SendReceive(int rewardId);
    Routine<> SendReceiveAll();
};

// A tab's list with its button that receives all.
class MissionView : public Component {
public:
    MissionContentListScript* mListScript;
    CustomButton* mButtonAllReceive;
    WIDGETS(mListScript, mButtonAllReceive)

    void UpdateList();
    bool isMarkerON() const { return mListScript->GetReceivableRewardCount() > 0; }
};

}  // namespace game
