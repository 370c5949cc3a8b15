#pragma once

#include "equipment/combining/CombinedBuildingPanel.h"
#include "equipment/warehouse/StockDialog.h"
#include "shell/animation/AEPlayer.h"

namespace game {

// Says what a combine gives and costs, has it done, and plays its show. It stays beneath the
// result.
class DialogEquipPartsCombineConfirm : public StockDialog {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;
    void OnClickYesButton() { start(shown(), combine()); }

    const std::vector<EquipPartsCombineNum>& ListEquipPartsCombineNum() const {
        return listEquipPartsCombineNum;
    }

private:
    bool isBulk() const { return param.QuantityType == EquipPartsQuantityType::Bulk; }
    // Both give the cost; the first nothing when the part makes no building.
    std::optional<int64_t> showSimple();
    int64_t showBulk();
    int64_t combineCount() const;
    void showGold(int64_t held, int64_t cost);
    void toFilter();
    Routine<> combine();  // if there is room
    Routine<> SendCombineParts();
    Routine<> perform();

    CustomButton *mButtonYes, *mButtonFilter;
    CityIconCellBase* mItemIconForPerformance;
    Label *mTextTitle, *mTextCombineMessage, *mTextConsumeGoldValue, *mTextHaveGoldValue;
    Object *imageDark, *objWindow, *objBulk;
    CombinedBuildingPanel objEquipParam;
    EquipPartsCombineItemListScript* listScript;
    AEPlayer* aePlayerPerformance;
    WIDGETS(mButtonYes, mButtonFilter, mItemIconForPerformance, mTextTitle, mTextCombineMessage,
            mTextConsumeGoldValue, mTextHaveGoldValue, imageDark, objWindow, objBulk, objEquipParam,
            listScript, aePlayerPerformance)

    ArgumentDialogEquipPartsCombineConfirmParam param;
    std::vector<EquipPartsCombineNum> listEquipPartsCombineNum;
};

}  // namespace game
