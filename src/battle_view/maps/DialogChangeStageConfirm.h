/*
 * A caller passes a row of the master data and a callback, and the dialog asks about that row. The
 * drops of the stage go as cell data through the list to its cells, which show an icon with a
 * number. Nothing is requested until yes is clicked.
 */
#pragma once

#include <functional>

#include "common/icons/CityIconCellBase.h"
#include "pool/player/PlayerQueries.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/lists/QmrListView.h"

namespace game {
namespace data {
// Naming the type is enough here, because this header holds only pointers to it.
struct SD_Map;
}

struct ArgumentDialogChangeStageConfirmParam {
    // Must be set, and must stay valid while the dialog can still be confirmed.
    const data::SD_Map* sdMap = nullptr;
    // May be empty; the request is then stored without telling anyone.
    std::function<void()> onRequestedNextStage;
};

struct StageDropItemCellData {
    int32_t mItemNum = 0;
    ITEMICONDATA mItemIconData;
};

// One thing that can be won.
class StageDropItemCell : public QmrListViewCell<StageDropItemCellData> {
public:
    void UpdateContent(const StageDropItemCellData& drop) override;

private:
    CityIconCellBase* mItemIcon;
    WIDGETS(mItemIcon)
};

// What can be won on a stage.
class StageDropItemList : public QmrListView<StageDropItemCellData> {
public:
    void UpdateList(int32_t stageId);
};

// Asks whether the next live shall be on another stage.
class DialogChangeStageConfirm : public ClosableDialog {
public:
    void OnEnabledScreen() override;
    void OnClickedYesButton();

private:
    void RequestStage();

    CustomButton *mButtonClose, *mButtonYes, *mButtonNo;
    Label *mTextStageNumber, *mTextStageTitle;
    StageDropItemList* mStageDropItemList;
    WIDGETS(mButtonClose, mButtonYes, mButtonNo, mTextStageNumber, mTextStageTitle,
            mStageDropItemList)

    std::function<void()> mOnRequestedNextStage;
    const data::SD_Map* mSdMapData = nullptr;
};

}  // namespace game
