#pragma once

#include <functional>
#include <string>

#include "characters/training/KakuseiExecutionViewManager.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

struct ConsumeKakuseiItemCellData {
    int32_t mItemId = 0, mNum = 0;
};

struct ArgumentDialogVessamorAwakeExecutionConfirmParam {
    std::string agentId;
    std::function<void()> onCompletedVessamorAwake;
    ConsumeKakuseiItemCellData ItemConsume,
        ItemConverted;                         // universal pieces, and what they become
    Ref<KakuseiExecutionViewManager> Manager;  // sends the call
};

// Asks before universal pieces become a girl's own. It stays until her celebration is over.
class DialogVessamorAwakeExecutionConfirm : public ClosableDialog {
public:
    void OnEnabledScreen() override;
    void OnCompletedVessamorAwake();

private:
    struct ConsumeKakuseiItemCell {
        void SetData(const ConsumeKakuseiItemCellData& item);

        CityIconCellBase* mItemIcon;
        WIDGETS(mItemIcon)
    };

    CustomButton *mButtonClose, *mButtonYes, *mButtonNo;
    Label* mTextExecutionConfirm;
    ConsumeKakuseiItemCell mParentKakuseiItems, mConvertedItems;
    WIDGETS(mButtonClose, mButtonYes, mButtonNo, mTextExecutionConfirm, mParentKakuseiItems,
            mConvertedItems)

    std::function<void()> mOnCompletedVessamorAwake;
};

}  // namespace game
