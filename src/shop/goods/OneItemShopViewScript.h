#pragma once

#include "engine/ui/Canvas.h"
#include "pool/shop/ShopQueries.h"
#include "shop/goods/ShopProducts.h"

namespace game {

using OneItemShopProductCellData = ShopProductCellData;

// Sells one of its product, after a question.
class OneItemShopProductCell : public ShopProductCell {
    std::string currencyIcon(int32_t costType) const override;
    void offer(const ShopProductCellData& product) override { start(life(), SendBuyItem(product)); }
    // By value: until she answers, a list in motion may give this cell another.
    static Routine<> SendBuyItem(OneItemShopProductCellData product);
};

// What the server has drawn for her, but for what she has bought out.
class OneItemShopProductListScript : public ShopProductList {
    std::vector<ShopQueries::data_ItemShopProductData> products() const override;
};

// The bazaar. Its goods change every morning, and when she asks for others.
class OneItemShopViewScript : public ShopProductView {
public:
    void onStart() override;
    void UpdateList(bool isReset) override;

private:
    void SetItemNothing(bool empty);
    void UpdateUpdatedProductsTime();
    void OnClickedUpdateButton();
    Routine<> sendUpdateProducts(int32_t itemId, int32_t num);

    CustomButton* mButtonUpdate;
    Label *mTextUpdatedProductsTime, *mTextItemNothing;
    CanvasGroup* canvasGroupProductsListView;
    WIDGETS(mButtonUpdate, mTextUpdatedProductsTime, mTextItemNothing, canvasGroupProductsListView)
};

}  // namespace game
