#pragma once

#include "equipment/combining/EquipPartsCombineItemListScript.h"
#include "equipment/warehouse/StockDialog.h"

namespace game {

// The parts in stock, to build a building from.
class DialogEquipPartsCombineSelect : public StockSelectDialog {
public:
    DialogEquipPartsCombineSelect();

    void OnEnabledScreen() override;
    void InitializedSceneObjects() override { UpdateEquipPartsList(); }
    void UpdateEquipPartsList() { mItemListScript->DataListUpdate(); }
    // Takes away what lies over it, and goes itself when no parts are left.
    void OnCompletedPartsBulkCombine();

private:
    CustomButton* mButtonPackageCombine;
    EquipPartsCombineItemListScript* mItemListScript;
    WIDGETS(mButtonPackageCombine, mItemListScript)
};

}  // namespace game
