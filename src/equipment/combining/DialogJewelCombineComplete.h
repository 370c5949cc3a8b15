#pragma once

#include "equipment/combining/CombinedJewelPanel.h"
#include "equipment/warehouse/StockDialog.h"

namespace game {

struct ArgumentDialogJewelCombineCompleteParam {
    int32_t afterId = 0;
    std::function<void()> onCompletedJewelCombine;
};

// The jewel that has been made, and the way to the camp to wear it.
class DialogJewelCombineComplete : public StockDialog {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override { OnClickedNoButton(); }
    void OnClickedYesButton() { toCampJewels(); }
    void OnClickedNoButton();

private:
    CustomButton* mButtonYes;
    CombinedJewelPanel mAfter;
    Label* mTextCompleteMessage;
    WIDGETS(mButtonYes, mAfter, mTextCompleteMessage)

    std::function<void()> mOnCompletedJewelCombine;
};

}  // namespace game
