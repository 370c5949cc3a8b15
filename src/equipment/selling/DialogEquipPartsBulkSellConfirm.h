#pragma once

#include "equipment/warehouse/StockDialog.h"
#include "equipment/warehouse/StockGrid.h"

namespace game {

struct ArgumentDialogEquipPartsBulkSellConfirmParam {
    std::vector<int32_t> rarityFlags, rankFlags;  // the values; none: any
    std::function<void()> onCompletedPartsSell;
};

class EquipPartsBulkSellItemListScript : public StockList {
public:
    void DataListUpdate(const std::vector<std::string>& ids);  // all that is held of each
};

// Lists the parts that pass a filter with the material that they give, and sells just these.
class DialogEquipPartsBulkSellConfirm : public StockDialog {
public:
    void OnEnabledScreen() override;
    void OnClickedYesButton() { start(shown(), sendEquipPartsBulkSell()); }

private:
    Routine<> sendEquipPartsBulkSell();

    CustomButton* mButtonYes;
    Label* mTextGetMaterialsNum;
    EquipPartsBulkSellItemListScript* mItemListScript;
    WIDGETS(mButtonYes, mTextGetMaterialsNum, mItemListScript)

    std::function<void()> mOnCompletedPartsSell;
};

}  // namespace game
