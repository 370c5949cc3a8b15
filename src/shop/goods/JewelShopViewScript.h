#pragma once

#include "pool/shop/ShopQueries.h"
#include "shop/goods/ShopProducts.h"

namespace game {

using JewelShopProductCellData = ShopProductCellData;

// Leads to the dialog that asks how many she wants.
class JewelShopProductCell : public ShopProductCell {
    std::string currencyIcon(int32_t costType) const override;
    void offer(const ShopProductCellData& product) override;
};

// The jewels that are on sale now.
class JewelShopProductListScript : public ShopProductList {
    std::vector<ShopQueries::data_ItemShopProductData> products() const override;
};

// Gives jewels for jewel tickets.
class JewelShopViewScript : public ShopProductView {};

}  // namespace game
