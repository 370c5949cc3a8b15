#pragma once

#include "equipment/combining/CombinedBuildingPanel.h"
#include "equipment/warehouse/StockDialog.h"

namespace game {

// What has been built from parts, and the way to the camp to wear it.
class DialogEquipPartsCombineComplete : public StockDialog {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override { OnClickNoButton(); }
    void OnClickYesButton() { toCampBuildings(); }
    void OnClickNoButton();  // back to the list of parts

private:
    CustomButton* mButtonYes;
    Label *mTextTitle, *mTextCombineMessage1;
    Object* imageListBg;
    CombinedBuildingPanel objEquipParam;
    EquipPartsCombineItemListScript* listScript;
    WIDGETS(mButtonYes, mTextTitle, mTextCombineMessage1, imageListBg, objEquipParam, listScript)
};

}  // namespace game
