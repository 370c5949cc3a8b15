/*
 * The dialog shows a stage with its possible drops and, on yes, makes it the requested one.
 * OnEnabledScreen copies what it needs from the argument, fills the texts and the list, and then
 * connects the buttons. RequestStage uses the row and the callback kept there.
 */
#include "battle_view/maps/DialogChangeStageConfirm.h"

#include "battle/BattleManager.h"
#include "battle_view/maps/StageSelectList.h"
#include "pool/battles/StageQueries.h"

namespace game {

void StageDropItemCell::UpdateContent(const StageDropItemCellData& drop) {
    mItemIcon->UpdateContent(std::to_string(drop.mItemIconData.ID), drop.mItemNum,
                             CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
}

void StageDropItemList::UpdateList(int32_t stageId) {
    std::vector<Data> drops;
    for (const auto& drop : poolOf<StageQueries>().getStageDropDataList(stageId)) {
        drops.push_back({drop.itemNum, drop.iconData});
    }
    showFromTop(std::move(drops));
}

void DialogChangeStageConfirm::OnEnabledScreen() {
    const auto* given = argument<ArgumentDialogChangeStageConfirmParam>();
    // Everything below reads the row, so a missing argument or a null row ends here.
    if (!given || !given->sdMap) throw std::invalid_argument("there is no stage to ask about");
    mOnRequestedNextStage = given->onRequestedNextStage;
    mSdMapData = given->sdMap;
    mTextStageNumber->setText(stageNumberOf(*mSdMapData));
    mTextStageTitle->setText(mSdMapData->title);
    mStageDropItemList->UpdateList(mSdMapData->ID);
    closeWith({mButtonClose, mButtonNo});
    mButtonYes->onClick(shown(), [this] { OnClickedYesButton(); });
    // Yes stays off when this stage is already the estimated one.
    mButtonYes->setInteractable(poolOf<PlayerQueries>().GetEstimateStageID() != mSdMapData->ID);
}

void DialogChangeStageConfirm::OnClickedYesButton() {
    RequestStage();
    close();
}

void DialogChangeStageConfirm::RequestStage() {
    // Stored before the callback runs, so that the callback finds the new request in place.
    BattleManager::Instance().SetRequestID(Stage_Id, mSdMapData->ID);
    if (mOnRequestedNextStage) mOnRequestedNextStage();
}

}  // namespace game
