/*
 * Shows the jewel made and, when left by No or Back, tells whoever asked for the combine.
 */
#include "equipment/combining/DialogJewelCombineComplete.h"

#include "records/master/MasterItems.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogJewelCombineComplete::OnEnabledScreen() {
    const auto* param = argument<ArgumentDialogJewelCombineCompleteParam>();
    const data::SD_Item* jewel = param ? mAfter.show(param->afterId) : nullptr;
    if (!jewel) return close();
    mOnCompletedJewelCombine = param->onCompletedJewelCombine;
    mTextCompleteMessage->setText(TextManager::instance().GetConbineText(
        "COMBINE_JEWEL_COMPLETE_MESSAGE_1_V", {jewel->lvl, jewel->name}));
    StockDialog::OnEnabledScreen();
    mButtonYes->onFirstClick(shown(), [this] { OnClickedYesButton(); });
}

void DialogJewelCombineComplete::OnClickedNoButton() {
    // The member is emptied before the action runs, so the action is called at most once a
    // showing, even if it leads back here.
    if (auto action = std::exchange(mOnCompletedJewelCombine, nullptr)) action();
    close();
}

}  // namespace game
