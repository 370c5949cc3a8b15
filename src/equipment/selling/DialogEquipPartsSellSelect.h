#pragma once

#include "equipment/warehouse/StockDialog.h"
#include "equipment/warehouse/StockGrid.h"

namespace game {

// The parts in stock; a tap asks how many of them to sell.
class EquipPartsSellItemListScript : public StockList {
public:
    void DataListUpdate();
    void OnCompletedPartsSell();  // takes away what lies over it
};

// The kind of parts that has been chosen for sale.
struct EquipPartsSellItemCellData {
    int32_t mCount = 0, mItemId = 0;
    Ref<EquipPartsSellItemListScript> mListScript;
};

// The parts in stock, to sell for material.
class DialogEquipPartsSellSelect : public StockSelectDialog {
public:
    DialogEquipPartsSellSelect();

    void OnEnabledScreen() override;
    void InitializedSceneObjects() override;
    void UpdateEquipPartsList() { mItemListScript->DataListUpdate(); }
    void OnClickedPackageSellButton();
    void OnCompletedPartsBulkSell();

private:
    CustomButton* mButtonPackageSell;
    EquipPartsSellItemListScript* mItemListScript;
    WIDGETS(mButtonPackageSell, mItemListScript)
};

}  // namespace game
