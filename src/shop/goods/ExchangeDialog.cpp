/*
 * Runs the count, total and confirm steps that the exchange dialogs share. A subclass calls
 * present with its offer, the stepper then keeps the total current, and the decide button starts
 * exchange. That routine checks the offer, lets the subclass send, and after a refusal fetches the
 * lists and has the subclass show its offer again or closes.
 */
#include "shop/goods/ExchangeDialog.h"

#include "common/dialogs/StillOffered.h"
#include "net/Call.h"
#include "pool/core/Values.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shop/hub/ScreenShop.h"

namespace game {

void ExchangeDialog::present(const Offer& offer, Label& total) {
    mTotal = &total;
    // Puts the count back to 1 before show, which otherwise keeps the number it finds. mTotal must
    // be set by then, since show writes the total.
    mStepper->set(EXCHANGE_NUM_MIN, EXCHANGE_NUM_MIN, EXCHANGE_NUM_MIN);
    show(offer);
    mStepper->onChange(shown(), [this](int) { UpdateNumTexts(); });
    closeWith({mButtonCancel});
    mButtonDecide->onClick(shown(), [this] { OnDecideExchange(); });
}

void ExchangeDialog::show(const Offer& offer) {
    mTextProductName->setText(offer.name);
    mImageItemIcon->UpdateContent(std::to_string(offer.itemId), offer.num,
                                  CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    mPrice = offer.price;
    int32_t most = std::max(offer.mAvailableMaxNum, EXCHANGE_NUM_MIN);
    // A chosen 5 drops to 3 when only 3 can be had; a limit of 0 is raised to 1, so the range is
    // never empty.
    mStepper->set(std::min(mStepper->number(), most), EXCHANGE_NUM_MIN, most);
    UpdateNumTexts();
}

int32_t ExchangeDialog::cost() const {
    // Multiplied in 64 bits, so a large price times the count can't overflow before it is
    // narrowed.
    return saturated(int64_t{mPrice} * mStepper->number());
}

Routine<> ExchangeDialog::exchange(int32_t count, int32_t total) {
    if (co_await isStillOffered(NetworkManager::callGetAllProductList) &&
        co_await SendMaterialExchange(count, total)) {
        co_return;
    }
    // Refused: price or stock may be others by now.
    if (SceneManager::Instance().CheckLoading()) co_return;  // she is on her way to the title
    if (!co_await call(NetworkManager::callGetAllProductList)) co_return;
    auto* shop = ScreenManager::Instance().GetScreen<ScreenShop>(ScreenName::Shop);
    if (shop) shop->refresh();
    if (!readAgain()) close();
}

}  // namespace game
