#pragma once

#include "battle_view/maps/MapScreen.h"
#include "pool/battles/StageQueries.h"

namespace game {

class ScreenBattleStageSelect;
class StageSelectList;

std::string stageNumberOf(const data::SD_Map& row);  // with its area's: "1-3"

struct StageSelectPartsCellData {
    enum STAGE_STATUS { NOT_OPEN, STAGE_OPEN, STAGE_CLEAR, BOSS_OPEN, BOSS_DESTROY };

    bool mIsSelected = false;  // the player is there
    bool mIsBulkChallenge = false;
    int32_t mCountDown = 0;  // wins until the boss comes
    StageQueries::StageData mStageData;
    bool mIsNext = false;  // a battle that is booked will be there, and this one isn't
    STAGE_STATUS mStageStatus = NOT_OPEN;
    StageSelectList* mListScript = nullptr;

    const data::SD_Map& SDMap() const { return *mStageData.sdMapData; }
};

// A stage's row, with the ways there and to its boss.
class StageSelectPartsCell : public QmrListViewCell<StageSelectPartsCellData> {
public:
    void onStart() override;
    void UpdateContent(const StageSelectPartsCellData& stage) override;

private:
    void UpdateButtonState();
    void OnClickedSelectStageButton() const;
    void OnClickedBossChallengeButton() const;
    void OnBulkBossChallengeButton() const;

    CustomButton *mButtonSelectStage, *mButtonBossChallenge, *mButtonBulkBossChallenge;
    Label *mTextStageNumber, *mTextStageTitle, *mTextTotalPowerValue, *mTextBossOpenCountDown;
    Object *mIsSelectedObject, *mIsNewcomerObject, *mRockPlateObject, *mBossOpenCountDownObject,
        *mTrendBackgroundObject, *mNextObject;
    std::vector<Object*> mTrendBackgroundObjects;
    WIDGETS(mButtonSelectStage, mButtonBossChallenge, mButtonBulkBossChallenge, mTextStageNumber,
            mTextStageTitle, mTextTotalPowerValue, mTextBossOpenCountDown, mIsSelectedObject,
            mIsNewcomerObject, mRockPlateObject, mBossOpenCountDownObject, mTrendBackgroundObject,
            mNextObject, mTrendBackgroundObjects)

    StageSelectPartsCellData mStageData;
};

// The stages of one area.
class StageSelectList : public PlaceList<StageSelectPartsCellData> {
public:
    Ref<ScreenBattleStageSelect> mScreenScript;

    void UpdateList(int32_t areaId, bool isBulkChallenge, bool isResetPosition);
    void OnClickedStageSelectButton(const data::SD_Map* row) const;
    static void OnClickedBossChallnegeButton(const Data& stage);
    static void OnClickedBulkBossChallengeButton(const Data& stage);
    static void NextBossBattleReserve(const Data& stage);  // without a question
};

}  // namespace game
