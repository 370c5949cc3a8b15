/*
 * Declares the map of the world and its list of area rows, together with the data that one row is
 * filled from. Each row's data holds a pointer to its list, and the list holds a reference to the
 * screen, which gives a tap its way from row to list to screen. Initialize() makes the link
 * between list and screen, so it has to run before a row can be tapped.
 */
#pragma once

#include "battle_view/maps/MapScreen.h"
#include "pool/battles/StageQueries.h"

namespace game {

class AreaSelectList;
class ScreenBattleAreaSelect;

struct AreaSelectPartsCellData {
    enum AREA_STATUS { NOT_OPEN, OPEN };

    bool mIsSelected = false;  // the present battle is there
    StageQueries::AreaData mAreaData;
    AREA_STATUS mAreaStatus = NOT_OPEN;
    // Not owned, and null until whoever fills the cell sets it.
    AreaSelectList* mListScript = nullptr;

    // sdAreaData is dereferenced without a check, so mAreaData has to be filled before this is
    // called.
    const data::SD_Area& SDArea() const { return *mAreaData.sdAreaData; }
};

// An area's row.
class AreaSelectPartsCell : public QmrListViewCell<AreaSelectPartsCellData> {
public:
    void UpdateContent(const AreaSelectPartsCellData& area) override;

private:
    void UpdateButtonState(const AreaSelectPartsCellData& area);

    CustomButton* mButtonSelectArea;
    Label *mTextAreaNumber, *mTextAreaTitle;
    Object *mIsSelectedObject, *mRockPlateObject;
    WIDGETS(mButtonSelectArea, mTextAreaNumber, mTextAreaTitle, mIsSelectedObject, mRockPlateObject)
    Bag mTaps;
};

// All areas, the locked ones too.
class AreaSelectList : public PlaceList<AreaSelectPartsCellData> {
public:
    Ref<ScreenBattleAreaSelect> mScreenScript;

    void UpdateList(bool isResetPosition, int32_t selectedAreaId);
    void OnClickedAreaSelectButton(int32_t areaId) const;
};

// The map of the world, and the place to get more challenges of bosses.
class ScreenBattleAreaSelect : public MapScreen {
public:
    void Initialize() override { mAreaSelectList->mScreenScript = this; }
    void OnEnabledScreen() override;
    // Going back counts as choosing the area of the present battle, so it takes the same path as a
    // tap.
    void OnBackKey() override { OnClickedAreaSelectButton(mSelectedAreaId); }

    void OnClickedAreaSelectButton(int32_t areaId);
    void OnClickedAddChallengeRightsButton();
    void OnClickedConsumeChallengeTicketsButton();
    void UpdateTodayChallengeRightsText();

private:
    void showStage(bool isResetPosition);
    void SetMapObjects();
    std::function<void()> rightsUpdater();

    CustomButton *mButtonAddChallengeRights, *mButtonUseChallengeTicket;
    Label* mTextTodayChallengeRights;
    AreaSelectList* mAreaSelectList;
    WIDGETS(mButtonAddChallengeRights, mButtonUseChallengeTicket, mTextTodayChallengeRights,
            mAreaSelectList)

    int32_t mSelectedStageId = 0, mSelectedAreaId = 0;  // of the present battle
};

}  // namespace game
