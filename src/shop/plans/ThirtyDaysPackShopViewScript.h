#pragma once

#include "common/icons/CityIconCellBase.h"
#include "pool/shop/ShopQueries.h"
#include "shop/hub/ShopView.h"

namespace game {

// One of the things that the pack brings every day.
class ThirtyDaysPackDailyBonusItemCell : public Component {
public:
    void SetData(int32_t itemId, int32_t num);

private:
    CityIconCellBase* mItemIcon;
    WIDGETS(mItemIcon)
};

// Sells the pack that brings gifts for thirty days, or says when it can be bought again.
class ThirtyDaysPackShopViewScript : public ShopView {
public:
    TemplatePtr mDailyBonusPartsTemplate;

    void onStart() override;
    void UpdateView();  // once the store has started

private:
    void UpdateList(const data::SD_Flagitem* reward);
    void OnClickedBuyButton();
    void OnCompletedBuyItem();

    CustomButton* mButtonBuy;
    Object *mOffer, *mBeforeView, *mAfterView, *mDailyBonusListView;
    Label *mTextBuyablePackNextDate, *mTextPrivilegeDetail, *mTextPrice;
    WIDGETS(mButtonBuy, mOffer, mBeforeView, mAfterView, mDailyBonusListView,
            mTextBuyablePackNextDate, mTextPrivilegeDetail, mTextPrice)

    ShopQueries::data_ThirtyDaysPackData mProductData;
};

}  // namespace game
