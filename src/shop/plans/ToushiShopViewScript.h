#pragma once

#include "common/icons/CityIconCellBase.h"
#include "pool/shop/ShopQueries.h"
#include "shop/hub/ShopView.h"

namespace game {

struct ToushiShopRewardCellData {
    enum TOUSHI_STATE { NOT_BOUGHT, NOT_ACHIEVED, ACHIEVED };
    TOUSHI_STATE mToushiState = NOT_BOUGHT;
    ShopQueries::data_ToushiRewardData mToushiRewardData;
};

// A reward of the plan, the rank that it takes, and whether she has it.
class ToushiShopRewardCell : public QmrListViewCell<ToushiShopRewardCellData> {
public:
    void UpdateContent(const Data& row) override;

private:
    Object *mNotBoughtObject, *mNotAchievedObject, *mAchievedObject;
    Label* mTextConditions;
    CityIconCellBase* mItemIcon;
    WIDGETS(mNotBoughtObject, mNotAchievedObject, mAchievedObject, mTextConditions, mItemIcon)
};

// All rewards of the plan.
class ToushiShopRewardListScript : public ShopList<ToushiShopRewardCellData> {
public:
    void DataList(bool isReset = true);
    const Data* GetNextRankRewardData() const;  // null without the plan, and after its last
};

// Sells the investment plan, which pays back as her rank rises.
class ToushiShopViewScript : public ShopListView<ToushiShopRewardListScript> {
public:
    void onStart() override;
    void UpdateView(bool isReset = true);  // once the store has started
    void UpdateList(bool isReset = true) { mListScript->DataList(isReset); }

private:
    void OnClickedBuyButton();
    void OnCompletedBuyItem();

    CustomButton* mButtonBuy;
    Object *mOffer, *mBeforeView, *mAfterView;
    Label *mTextToushiShopNote, *mTextPrice, *mTextNextRankForGetReward;
    WIDGETS(mButtonBuy, mOffer, mBeforeView, mAfterView, mTextToushiShopNote, mTextPrice,
            mTextNextRankForGetReward)

    ShopQueries::data_ToushiProductData mProductData;
};

}  // namespace game
