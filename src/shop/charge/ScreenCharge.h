#pragma once

#include "common/dialogs/ArgumentScreenChargeParam.h"
#include "shell/screens/ScreenBase.h"
#include "shop/charge/ChargeCounter.h"

namespace game {

// Sells prisms and packs for money. As "ScreenChargeSale" it sells those that can be had only once.
class ScreenCharge : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;

private:
    Routine<> CheckPurchaseManagerInitialized();
    void OnPurchaseManagerInitialized();
    void UpdateStatus();
    void refresh(bool isReset = true);  // to the top of its list
    void OnCompletedBuyItem();
    void OnClickedSaleButton();
    void tellOpener() const;

    CustomButton *mButtonOk, *mButtonClose;
    std::optional<CustomButton*> mButtonSale;  // the sale has no way to itself
    PrismPurse mPurse;
    ChargeCounter* mCounter;
    WIDGETS(mButtonOk, mButtonClose, mButtonSale, mPurse, mCounter)

    ArgumentScreenChargeParam mParam;
};

}  // namespace game
