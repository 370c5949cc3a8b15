#include "shop/goods/ExchangeDialog.h"

#include "pool/core/Values.h"
#include "shell/screens/ScreenManager.h"
#include "shell/text/TextManager.h"

namespace game {

void ExchangeDialog::present(const Offer& offer, Label& total) {
    mTextProductName->setText(offer.name);
    mImageItemIcon->UpdateContent(std::to_string(offer.itemId), offer.num,
                                  CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    mPrice = offer.price;
    auto UpdateNumTexts = [this, &total](int) {
        total.setText(TextManager::longToStringComma(cost()));
    };
    mStepper->set(EXCHANGE_NUM_MIN, EXCHANGE_NUM_MIN, offer.mAvailableMaxNum);
    UpdateNumTexts(EXCHANGE_NUM_MIN);
    mStepper->onChange(shown(), UpdateNumTexts);
    mButtonCancel->onClick(shown(), [this] { OnBackKey(); });
    mButtonDecide->onClick(shown(), [this] { OnDecideExchange(); });
}

int32_t ExchangeDialog::cost() const {
    return saturated(int64_t{mPrice} * mStepper->number());
}

void ExchangeDialog::OnDecideExchange() {
    start(life(), SendMaterialExchange(mStepper->number(), cost()));
}

void ExchangeDialog::OnBackKey() {
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
