#pragma once

#include "common/icons/CityIconCellBase.h"
#include "pool/shop/ShopQueries.h"
#include "shop/hub/ShopView.h"

namespace game {

class ChargeProductListScript;

struct ChargeProductCellData {
    ShopQueries::data_ChargeProductData mProductData;
    ChargeProductListScript* mListScript = nullptr;
};

// The face of a pack of prisms; hidden for any other product.
class PrismProductCell : public Component {
public:
    void UpdateContent(const ShopQueries::data_ChargeProductData& product);

private:
    Label *mTextProductName, *mTextProductDetail, *mTextProductPrice, *mTextCampaignMessage;
    CityIconCellBase* mProductIcon;
    Object* mCampaignMessageObject;
    WIDGETS(mTextProductName, mTextProductDetail, mTextProductPrice, mTextCampaignMessage,
            mProductIcon, mCampaignMessageObject)
};

// The face of a pack of items; hidden for any other product.
class ItemPackShopProductCell : public Component {
public:
    void UpdateContent(const ShopQueries::data_ChargeProductData& product,
                       ShopQueries::SaleMode saleMode);

private:
    void showLimit(const ShopQueries::data_ItemPackShopProductData& pack);
    void showItems(const ShopQueries::ProductForMoney& pack);

    Label *mTextProductName, *mTextPriceNum, *mTextProductDetail, *mTextLimitedInfomation;
    Object* mLimitedInfomationObject;
    std::vector<CityIconCellBase*> mItemIconBases;
    WIDGETS(mTextProductName, mTextPriceNum, mTextProductDetail, mTextLimitedInfomation,
            mLimitedInfomationObject, mItemIconBases)

    Bag mClock;
};

// One product for money, with the button that buys it.
class ChargeProductCell : public QmrListViewCell<ChargeProductCellData> {
public:
    void onStart() override;
    void UpdateContent(const ChargeProductCellData& row) override;

private:
    void buy();

    CustomButton* mButtonBuy;
    PrismProductCell* mPrismProductCell;
    ItemPackShopProductCell* mItemPackShopProductCell;
    WIDGETS(mButtonBuy, mPrismProductCell, mItemPackShopProductCell)

    ChargeProductCellData mItemData;
};

// All that the platform's store sells of prisms and packs, the bought-out ones last.
class ChargeProductListScript : public ShopList<ChargeProductCellData> {
public:
    void UpdateList(ShopQueries::SaleMode saleMode, bool isReset);
    ShopQueries::SaleMode saleMode() const { return mSaleMode; }

    void SetOnCompletedBuyItem(std::function<void()> action) {
        mOnCompletedBuyItem = std::move(action);
    }
    void OnCompletedBuyItem() const;

private:
    std::function<void()> mOnCompletedBuyItem;
    ShopQueries::SaleMode mSaleMode = ShopQueries::SaleMode::Normal;
};

}  // namespace game
