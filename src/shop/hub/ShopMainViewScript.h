#pragma once

#include "shop/charge/ChargeShopViewScript.h"
#include "shop/goods/JewelShopViewScript.h"
#include "shop/goods/MaterialExchangeShopViewScript.h"
#include "shop/goods/OneItemShopViewScript.h"
#include "shop/plans/ThirtyDaysPackShopViewScript.h"
#include "shop/plans/ToushiShopViewScript.h"

namespace game {

// The hub's six views, of which one shows at a time.
class ShopMainViewScript : public Component {
public:
    void belongTo(ScreenShop& hub);
    void ChangeMainView(SHOP_CATEGORY category);
    // Has the view read the pool anew; what is sold for money, as soon as the store has started.
    void refresh(SHOP_CATEGORY category, bool isReset);  // to the top of its list

private:
    Routine<> refreshWithStore(SHOP_CATEGORY category, bool isReset);
    static void noteVisit(SHOP_CATEGORY category);

    ChargeShopViewScript* mChargeShopView;
    OneItemShopViewScript* mOneItemShopView;
    ThirtyDaysPackShopViewScript* m30DaysPackShopView;
    ToushiShopViewScript* mToushiShopView;
    JewelShopViewScript* mJewelShopView;
    MaterialExchangeShopViewScript* mMaterialExchangeShopView;
    WIDGETS(mChargeShopView, mOneItemShopView, m30DaysPackShopView, mToushiShopView, mJewelShopView,
            mMaterialExchangeShopView)

    Bag mPurchaseManagerInitializedDisposable;
};

}  // namespace game
