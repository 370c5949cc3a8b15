/*
 * Shows one building and offers to change it or take it off. OnEnabledScreen keeps a copy of the
 * argument, from which the other methods work, and closes at once if there is nothing to show.
 * Changing hands over to the selection dialog; taking off asks the server and then tells whoever
 * opened this dialog.
 */
#include "characters/buildings/DialogBuildingDetail.h"

#include "characters/buildings/ArgumentDialogSelectBuildingParam.h"
#include "characters/widgets/BeforeStatus.h"
#include "net/Call.h"
#include "pool/equipment/WarehouseQueries.h"
#include "records/master/MasterItems.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogBuildingDetail::OnEnabledScreen() {
    const auto* param = argument<ArgumentDialogBuildingDetailParam>();
    if (param) mParam = *param;
    // showBuilding reads mParam, so the copy has to come first.
    if (!param || !showBuilding()) return close();
    // Taken on opening, while the building is still worn, because detach hands it on after the
    // change.
    mBeforeStatus = captureBeforeStatus(mParam.agentId);

    closeWith({mButtonClose, mButtonOk});
    // A building shown with isNoHaveDetail is not one the player holds, so there is nothing to
    // change or remove.
    for (CustomButton* button : {mButtonChangeBuilding, mButtonRemoveBuilding})
        button->object().setActive(!mParam.isNoHaveDetail);
    mButtonChangeBuilding->onClick(shown(), [this] { OnClickChangeBuildingButton(); });
    mButtonRemoveBuilding->onClick(shown(), [this] { OnClickRemoveBuildingButton(); });
}

bool DialogBuildingDetail::showBuilding() {
    const auto& pool = poolOf<WarehouseQueries>();
    // One that isn't held is found by its item id, one that is by its own building id.
    auto building = mParam.isNoHaveDetail ? pool.getEquipBuildingDataByItemID(mParam.noHaveItemId)
                                          : pool.getEquipBuildingData(mParam.buildingId);
    const data::SD_Equip* master = building ? pool.getSDEquipData(building->dataId) : nullptr;
    // Both the building and its master row are needed. Leaving here means that no widget has been
    // filled yet.
    if (!master) return false;

    mTextName->setText(building->buildingName);
    mTextEquipAvailableLevel->setText(std::to_string(building->level));
    mTextTotalPower->setText(TextManager::longToStringComma(building->totalPower));
    mTextEquipCondition->setText(TextManager::instance().getEquipCategoryNameText(
        master->compare_category, master->compare_sp_category));
    showAllBonuses(building->listUpStatus, mEquipStatusList);
    mItemIcon->SetCountVisible(false);
    mItemIcon->UpdateContent(std::to_string(building->dataId), 1,
                             CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    return true;
}

void DialogBuildingDetail::OnClickChangeBuildingButton() {
    close();
    // The empty last value leaves CurrentEquipParam unset, so the selection dialog reads from the
    // pool what is in the slot.
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogSelectBuilding,
        ArgumentDialogSelectBuildingParam{mParam.slotId, mParam.agentId, mParam.onChangeEquip, {}});
}

Routine<> DialogBuildingDetail::detach() {
    Reply reply =
        co_await call(NetworkManager::callUnsetEquipBuilding, mParam.agentId, mParam.buildingId);
    // The callback runs only on success, and before the dialog closes; a failure just closes it.
    if (reply && mParam.onChangeEquip) mParam.onChangeEquip(mBeforeStatus);
    close();
}

}  // namespace game
