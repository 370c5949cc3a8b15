#include "shop/goods/DialogJewelTicketExchangeConfirm.h"

#include "net/Call.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"

namespace game {

void DialogJewelTicketExchangeConfirm::OnEnabledScreen() {
    mParam = std::any_cast<ArgumentDialogJewelTicketExchangeConfirmParam>(Argument);
    const JewelShopProductCellData& row = mParam.productCellData;
    int64_t tickets = DataPoolManager::GetInstance().getJewelTicket();
    int32_t most = row.mPrice < 1 ? 1 : saturated(tickets / row.mPrice);
    present({row.mProductName, row.mItemId, row.mNum, row.mPrice, most}, *mTextConsumeItemNum);
}

Routine<> DialogJewelTicketExchangeConfirm::SendMaterialExchange(int32_t count, int32_t total) {
    const JewelShopProductCellData& row = mParam.productCellData;
    Reply reply = co_await call(NetworkManager::callBuyShopItem, row.mProductId, row.mCurrencyId,
                                total, count);
    if (!reply) co_return;
    mParam.onCompletedExchangeItem();
    OnBackKey();
}

}  // namespace game
