#pragma once

#include "common/icons/CityIconCellBase.h"
#include "pool/shop/ShopQueries.h"
#include "shop/hub/ShopView.h"

// What the bazaar and the jewel shop have in common.
namespace game {

class ShopProductView;

struct ShopProductCellData : ShopQueries::data_ItemShopProductData {
    enum BUY_STATUS { AVAILABLE, NOT_ENOUGH };
    BUY_STATUS mBuyStatus = AVAILABLE;  // when the list was filled
    ShopProductView* mMainView = nullptr;
};

// A product with its price, and the button that buys it.
class ShopProductCell : public QmrListViewCell<ShopProductCellData> {
public:
    void onStart() override;
    void UpdateContent(const ShopProductCellData& row) override;

private:
    void OnClickedBuyButton();
    virtual std::string currencyIcon(int32_t costType) const = 0;
    // She can afford it.
    virtual void offer(const ShopProductCellData& product) = 0;

    CustomButton* mButtonBuy;
    Label *mTextProductName, *mTextPriceNum;
    PictureSlot* mImageCurrencyIcon;
    CityIconCellBase* mItemIcon;
    WIDGETS(mButtonBuy, mTextProductName, mTextPriceNum, mImageCurrencyIcon, mItemIcon)

    ShopProductCellData mProductData;
};

// Products, those with the highest sort key first.
class ShopProductList : public ShopList<ShopProductCellData> {
public:
    void DataList(ShopProductView& view, bool isReset);

private:
    virtual std::vector<ShopQueries::data_ItemShopProductData> products() const = 0;
};

// The tab that has them.
class ShopProductView : public ShopListView<ShopProductList> {
public:
    virtual void UpdateList(bool isReset) { mListScript->DataList(*this, isReset); }
    void OnCompletedBuyItem();
    // Else she learns what she lacks. A live may spend her prisms while she is asked.
    bool canPay(int32_t costType, int32_t price);
};

}  // namespace game
