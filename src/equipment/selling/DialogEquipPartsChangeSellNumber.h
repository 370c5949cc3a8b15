#pragma once

#include "equipment/selling/DialogEquipPartsSellSelect.h"
#include "shell/widgets/NumberStepper.h"

namespace game {

// Asks how many parts of one kind to sell. Its argument is an EquipPartsSellItemCellData.
class DialogEquipPartsChangeSellNumber : public StockDialog {
public:
    void OnEnabledScreen() override;
    void OnDecideConsumeNumber();

private:
    void UpdateChangeNumButton() { mButtonDecide->setInteractable(mStepper->number() > 0); }

    CustomButton* mButtonDecide;
    CityIconCellBase* mItemIcon;
    NumberStepper* mStepper;
    WIDGETS(mButtonDecide, mItemIcon, mStepper)

    EquipPartsSellItemCellData mItemData;
};

}  // namespace game
