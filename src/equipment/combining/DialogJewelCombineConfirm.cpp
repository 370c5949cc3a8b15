/*
 * Lets the player choose how many jewels of the next level to make, then sends the request and
 * plays the show. The stepper counts results throughout; what is consumed is derived from it by
 * kJewelsOfOne. The caller's callback is not run here but passed on to the result dialog.
 */
#include "equipment/combining/DialogJewelCombineConfirm.h"

#include "equipment/combining/DialogJewelCombineComplete.h"
#include "equipment/warehouse/WorkshopShow.h"
#include "net/Call.h"
#include "net/NetworkManager.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterItems.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogJewelCombineConfirm::OnEnabledScreen() {
    mImageMaskPerformance->setActive(false);
    const auto* given = argument<ArgumentDialogJewelCombineConfirmParam>();
    mParam = given ? *given : ArgumentDialogJewelCombineConfirmParam();
    const data::SD_Item* before = mBefore.show(mParam.beforeId);
    const data::SD_Item* after = mAfter.show(mParam.afterId);
    if (!before || !after) return close();

    mNextLevel = after->lvl;
    mTextConfirmMessage->setText(TextManager::instance().GetConbineText(
        "JEWEL_COMBINE_CONFIRM_MESSAGE_1_V", {before->lvl, before->name, after->lvl, after->name}));
    // Whole division leaves an odd jewel out: 7 held allow 3 results. With 0 or 1 held the limit
    // is 0, and the button stays off.
    mStepper->set(0, 0, poolOf<PlayerQueries>().getItemHaveNum(before->ID) / kJewelsOfOne);
    // Called by hand, since the change handler is attached only further down.
    UpdateButton();

    StockDialog::OnEnabledScreen();
    mStepper->onChange(shown(), [this](int) { UpdateButton(); });
    mButtonDecide->onFirstClick(shown(), [this] { SendCombineJewel(); });
}

void DialogJewelCombineConfirm::OnBackKey() {
    if (!mImageMaskPerformance->isActive()) close();
}

void DialogJewelCombineConfirm::UpdateButton() {
    int results = mStepper->number();
    mTextConsumeNum->setText(std::to_string(results * kJewelsOfOne));
    mTextGetNum->setText(std::to_string(results));
    mButtonDecide->setInteractable(results > 0);
}

Routine<> DialogJewelCombineConfirm::combine(int32_t results) {
    // Once a showing, and after a refusal it looks so.
    mStepper->set(results, results, results);
    // Comes after the stepper is set, because UpdateButton() would enable the button again for any
    // number above zero.
    mButtonDecide->setInteractable(false);
    mIconForPerformance->UpdateContent(std::to_string(mParam.afterId), results,
                                       CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    // Each of the two icons stands for one jewel of every pair, so for 3 results both show 3,
    // together the 6 consumed.
    for (CityIconCellBase* icon : mIconUsed) {
        icon->UpdateContent(std::to_string(mParam.beforeId), results,
                            CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    }
    // The request takes the level to reach and the number consumed, not the number made: 3 results
    // are sent as 6.
    Reply reply = co_await call(NetworkManager::callJewelCombine, mParam.beforeId, mNextLevel,
                                results * kJewelsOfOne);
    // After a failed call the dialog stays open with its button off, and no result is shown.
    if (!reply) co_return;
    co_await playCombine(*mImageMaskPerformance, *aePlayerPerformance);
    openOnce(
        ScreenName::DialogJewelCombineComplete,
        ArgumentDialogJewelCombineCompleteParam{mParam.afterId, mParam.onCompletedJewelCombine});
}

}  // namespace game
