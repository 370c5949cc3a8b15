/*
 * Works out how many units her jewel tickets pay for and sends the purchase that the base dialog
 * has confirmed. The opener's row is copied into mParam, and both the offer and the request are
 * built from that copy. After a refusal the base calls readAgain, which renews the copy from the
 * pool.
 */
#include "shop/goods/DialogJewelTicketExchangeConfirm.h"

#include <algorithm>

#include "net/Call.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "pool/shop/ShopQueries.h"

namespace game {

void DialogJewelTicketExchangeConfirm::OnEnabledScreen() {
    mParam = std::any_cast<ArgumentDialogJewelTicketExchangeConfirmParam>(Argument);
    present(offer(), *mTextConsumeItemNum);
}

ExchangeDialog::Offer DialogJewelTicketExchangeConfirm::offer() const {
    const JewelShopProductCellData& row = mParam.productCellData;
    int64_t tickets = poolOf<PlayerQueries>().getJewelTicket();
    // With 25 tickets and a price of 10 the limit is 2. A price below 1 can't be divided by, so
    // the limit is then one unit.
    int32_t most = row.mPrice < 1 ? 1 : saturated(tickets / row.mPrice);
    return {row.mProductName, row.mItemId, row.mNum, row.mPrice, most};
}

bool DialogJewelTicketExchangeConfirm::readAgain() {
    JewelShopProductCellData& row = mParam.productCellData;
    const auto products = poolOf<ShopQueries>().getJewelShopProducts();
    const auto found = std::ranges::find(products, row.mProductId,
                                         &ShopQueries::data_ItemShopProductData::mProductId);
    if (found == products.end()) return false;
    // Overwrites just the product part; the row's view and buy status stay.
    static_cast<ShopQueries::data_ItemShopProductData&>(row) = *found;
    show(offer());
    return true;
}

Routine<bool> DialogJewelTicketExchangeConfirm::SendMaterialExchange(int32_t count, int32_t total) {
    const JewelShopProductCellData& row = mParam.productCellData;
    Reply reply = co_await call(NetworkManager::callBuyShopItem, row.mProductId, row.mCurrencyId,
                                total, count);
    if (!reply) co_return false;
    mParam.onCompletedExchangeItem();
    // The opener's callback only updates the shop, so the dialog has to leave by itself.
    OnBackKey();
    co_return true;
}

}  // namespace game
