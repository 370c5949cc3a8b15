#pragma once

#include "battle_view/maps/StageSelectList.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// The map of one area, whose id is its argument: the way to another stage, and to the bosses.
class ScreenBattleStageSelect : public MapScreen {
public:
    void Initialize() override { mStageSelectList->mScreenScript = this; }
    void OnEnabledScreen() override;
    void OnBackKey() override;

    void OnClickedStageSelectButton(const data::SD_Map* stageData);
    void OnRequestedNextStage();
    void OnChangedStageId();
    void OnClickedChangeBulkChallengeRightsButton();

private:
    Routine<> sendGetStageList();
    void showStages(bool areKnown);
    void InitializedSceneObjects();
    void SetMapObjects();
    void setBulkMode(bool isOn);

    CustomButton *mButtonAreaSelect, *mButtonChangeBulkChallengeRights;
    CustomToggle_UseCustomButton* mToggleButtonChangeBulkChallengeRights;
    Label *mTextCurrentAreaNum, *mTextCurrentAreaName;
    Object* mLiveChuObject;
    StageSelectList* mStageSelectList;
    WIDGETS(mButtonAreaSelect, mButtonChangeBulkChallengeRights,
            mToggleButtonChangeBulkChallengeRights, mTextCurrentAreaNum, mTextCurrentAreaName,
            mLiveChuObject, mStageSelectList)

    int32_t mAreaId = 0;
    std::optional<std::pair<int32_t, int32_t>> mShownStages;  // of the present live and the next
};

}  // namespace game
