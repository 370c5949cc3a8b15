#pragma once

#include <array>
#include <functional>
#include <string>

#include "engine/ui/Slider.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/NumberStepper.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

struct ArgumentDialogIkuseiItemChangeConsumeNumberParam {
    int32_t itemId = 0;
    int32_t currentNum = 0, itemMaxNum = 0;  // chosen so far, held
    int32_t currentExp = 0;                  // hers with all that is chosen, of this item too
    int32_t maxExp = 0;                      // that the choice may reach
    int32_t addExp = 0;                      // of one
    std::string agentId;
    std::function<void(int32_t itemId, int32_t count)> onChangeConsumeNumber;
};

// How many of one training item a girl is to get, with what would become of her.
class DialogIkuseiItemChangeConsumeNumber : public ClosableDialog {
public:
    void OnEnabledScreen() override;
    void OnDecideConsumeNumber();

private:
    int32_t availableMaxNum() const;
    void UpdateParameters();

    CustomButton *mButtonClose, *mButtonDecide, *mButtonCancel;
    NumberStepper* mStepper;
    PictureSlot* mImageItemIcon;
    Label *mTextBeforeLevelValue, *mTextAfterLevelValue, *mTextToNextLevel, *mTextRestExpValue;
    std::array<Label*, 4> mTextBeforeValues, mTextAfterValues;
    Slider* mExpBar;
    WIDGETS(mButtonClose, mButtonDecide, mButtonCancel, mStepper, mImageItemIcon,
            mTextBeforeLevelValue, mTextAfterLevelValue, mTextToNextLevel, mTextRestExpValue,
            mTextBeforeValues, mTextAfterValues, mExpBar)

    ArgumentDialogIkuseiItemChangeConsumeNumberParam mRequest;
};

}  // namespace game
