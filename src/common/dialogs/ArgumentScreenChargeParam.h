#pragma once

#include <functional>

#include "pool/shop/ShopQueries.h"

namespace game {

// How the shop for premium currency opens: "ScreenCharge" or, with sale packs, "ScreenChargeSale".
struct ArgumentScreenChargeParam {
    ShopQueries::SaleMode mSaleMode = ShopQueries::SaleMode::Normal;
    std::function<void()> mOnCompletedBuyItemCallBack;
};

}  // namespace game
