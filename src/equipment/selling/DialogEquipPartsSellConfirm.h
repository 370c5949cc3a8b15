#pragma once

#include "equipment/selling/DialogEquipPartsSellSelect.h"

namespace game {

struct ArgumentDialogEquipPartsSellConfirmParam {
    EquipPartsSellItemCellData itemData;
    int32_t num = 0;
};

// Says what so many parts of one kind give, and sells them.
class DialogEquipPartsSellConfirm : public StockDialog {
public:
    void OnEnabledScreen() override;

private:
    Routine<> sendItemSell(ArgumentDialogEquipPartsSellConfirmParam sale);

    CustomButton* mButtonYes;
    CityIconCellBase* mItemIcon;
    Label *mTextEquipPartsName, *mTextMaterialNum;
    WIDGETS(mButtonYes, mItemIcon, mTextEquipPartsName, mTextMaterialNum)
};

}  // namespace game
