#pragma once

#include "equipment/warehouse/StockDialog.h"
#include "equipment/warehouse/StockGrid.h"

namespace game {

// The jewels in stock, those first of which two make a better one.
class JewelCombineItemListScript : public StockList {
public:
    void DataListUpdate();
    void OnCompletedJewelCombine();  // takes away what lies over it
};

class DialogJewelCombineSelect : public StockSelectDialog {
public:
    DialogJewelCombineSelect();

    void InitializedSceneObjects() override { UpdateJewelList(); }
    void UpdateJewelList() { mItemListScript->DataListUpdate(); }

private:
    JewelCombineItemListScript* mItemListScript;
    WIDGETS(mItemListScript)
};

}  // namespace game
