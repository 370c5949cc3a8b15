/*
 * Asks for a yes before an awakening, showing the pieces used and what they turn into. Yes hands
 * the agent id to the manager, whose completion callback leads to OnCompletedVessamorAwake; that
 * tells the opener and then closes the dialog.
 */
#include "characters/training/DialogVessamorAwakeExecutionConfirm.h"

#include "shell/text/TextManager.h"

namespace game {

void DialogVessamorAwakeExecutionConfirm::ConsumeKakuseiItemCell::SetData(
    const ConsumeKakuseiItemCellData& item) {
    mItemIcon->UpdateContent(std::to_string(item.mItemId), item.mNum,
                             CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
}

void DialogVessamorAwakeExecutionConfirm::OnEnabledScreen() {
    closeWith({mButtonClose, mButtonNo});
    const auto* request = argument<ArgumentDialogVessamorAwakeExecutionConfirmParam>();
    // Without an argument the closing buttons still work, but yes stays unbound.
    if (!request) return;

    mOnCompletedVessamorAwake = request->onCompletedVessamorAwake;
    mParentKakuseiItems.SetData(request->ItemConsume);
    mConvertedItems.SetData(request->ItemConverted);
    mTextExecutionConfirm->setText(TextManager::instance().GetConbineText(
        "AWAKE_EXECUTION_CONFIRM_TEXT", {request->ItemConsume.mNum}));
    // Undoes the disabling that an earlier showing may have left behind.
    mButtonYes->setInteractable(true);
    mButtonYes->onFirstClick(
        shown(), [this, manager = request->Manager, agentId = request->agentId] {
            mButtonYes->setInteractable(false);  // after a refusal it looks as spent as it is
            if (!manager) return;
            manager->SendExecutionKakusei(agentId,
                                          whileThere(this, [this] { OnCompletedVessamorAwake(); }));
        });
}

void DialogVessamorAwakeExecutionConfirm::OnCompletedVessamorAwake() {
    // Works on a copy, so the call may replace the member without harm to the function that is
    // running.
    if (auto action = mOnCompletedVessamorAwake) action();
    close();
}

}  // namespace game
