#pragma once

#include "common/icons/ArgumentDialogBuildingDetailParam.h"
#include "common/icons/CityIconCellBase.h"
#include "equipment/slots/EquipStatusCell.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

// All about one building. One that a girl wears can be changed or taken off from here.
class DialogBuildingDetail : public ClosableDialog {
public:
    void OnEnabledScreen() override;

    void OnClickChangeBuildingButton();
    void OnClickRemoveBuildingButton() { start(shown(), detach()); }

private:
    bool showBuilding();  // false if there is no such one
    Routine<> detach();

    ArgumentDialogBuildingDetailParam mParam;
    std::optional<data_VessamorStatus> mBeforeStatus;

    CustomButton *mButtonClose, *mButtonOk, *mButtonChangeBuilding, *mButtonRemoveBuilding;
    CityIconCellBase* mItemIcon;
    Label *mTextName, *mTextEquipAvailableLevel, *mTextTotalPower, *mTextEquipCondition;
    EquipStatusCells mEquipStatusList;
    WIDGETS(mButtonClose, mButtonOk, mButtonChangeBuilding, mButtonRemoveBuilding, mItemIcon,
            mTextName, mTextEquipAvailableLevel, mTextTotalPower, mTextEquipCondition,
            mEquipStatusList)
};

}  // namespace game
