#pragma once

#include "pool/shop/ShopQueries.h"
#include "shop/charge/ChargeCounter.h"

namespace game {

// The shop hub's charge tab. It needs some 1800 by 700 pixels:
//     <Box use="ChargeShopView" id="mChargeShopView" anchor="stretch"/>
class ChargeShopViewScript : public ShopView {
public:
    void onStart() override;
    void UpdateStatus() { mCounter->UpdateStatus(); }
    // Once the store has started.
    void UpdateList(bool isReset) {
        mCounter->list().UpdateList(ShopQueries::SaleMode::Normal, isReset);
    }
    void OnCompletedBuyItem();

private:
    ChargeCounter* mCounter;
    WIDGETS(mCounter)
};

}  // namespace game
