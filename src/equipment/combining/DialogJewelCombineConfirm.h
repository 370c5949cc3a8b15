#pragma once

#include "equipment/combining/CombinedJewelPanel.h"
#include "equipment/warehouse/StockDialog.h"
#include "shell/animation/AEPlayer.h"
#include "shell/widgets/NumberStepper.h"

namespace game {

inline constexpr int32_t kJewelsOfOne = 2;  // make one of the next level

struct ArgumentDialogJewelCombineConfirmParam {
    int32_t beforeId = 0, afterId = 0;
    std::function<void()> onCompletedJewelCombine;
};

// Asks how many jewels to make, has them made, and plays the show. It stays beneath the result.
class DialogJewelCombineConfirm : public StockDialog {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;
    void SendCombineJewel() { start(shown(), combine(mStepper->number())); }
    void OnDecideConsumeNumber() { SendCombineJewel(); }

private:
    void UpdateButton();
    Routine<> combine(int32_t results);

    CustomButton* mButtonDecide;
    NumberStepper* mStepper;  // of the results
    CombinedJewelPanel mBefore, mAfter;
    CityIconCellBase* mIconForPerformance;
    std::array<CityIconCellBase*, kJewelsOfOne> mIconUsed;
    Label *mTextConfirmMessage, *mTextConsumeNum, *mTextGetNum;
    Object* mImageMaskPerformance;
    AEPlayer* aePlayerPerformance;
    WIDGETS(mButtonDecide, mStepper, mBefore, mAfter, mIconForPerformance, mIconUsed,
            mTextConfirmMessage, mTextConsumeNum, mTextGetNum, mImageMaskPerformance,
            aePlayerPerformance)

    ArgumentDialogJewelCombineConfirmParam mParam;
    int32_t mNextLevel = 0;
};

}  // namespace game
