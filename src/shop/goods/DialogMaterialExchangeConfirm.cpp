/*
 * Lets her exchange material for an offer, limited both by what she owns and by what remains at
 * the current price step. The base dialog drives the exchange, while this class supplies the
 * offer, the request and the new reading after a refusal. Success is passed to the opener, whose
 * callback removes the dialog.
 */
#include "shop/goods/DialogMaterialExchangeConfirm.h"

#include <algorithm>

#include "net/Call.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "pool/shop/ShopQueries.h"
#include "records/master/MasterShops.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogMaterialExchangeConfirm::OnEnabledScreen() {
    mParam = std::any_cast<ArgumentDialogMaterialExchangeConfirmParam>(Argument);
    present(offer(), *mTextConsumeMaterialNum);
}

ExchangeDialog::Offer DialogMaterialExchangeConfirm::offer() {
    const MaterialExchangeShopProductCellData& row = mParam.productCellData;
    // A row without a price step has price 0, so the divisor is kept at 1 or more.
    int64_t affordable = poolOf<PlayerQueries>().getMaterial() / std::max(row.Price, 1);
    mTextAvailableExchangeCount->setText(TextManager::instance().GetConbineText(
        "AVAILABLE_EXCHANGE_COUNT_V", {row.mRemainingExchangeCount}));
    mTextNeedMaterialNum->setText(std::to_string(row.Price));
    // With 500 material, a price of 120 and 3 remaining, 4 are affordable but the limit is 3.
    return {row.name, row.itemId, row.num, row.Price,
            std::min(saturated(affordable), row.mRemainingExchangeCount)};
}

bool DialogMaterialExchangeConfirm::readAgain() {
    MaterialExchangeShopProductCellData& row = mParam.productCellData;
    for (const auto& offered : poolOf<ShopQueries>().getMaterialExchangeShopProducts(row.tab)) {
        if (offered.mSDProductData->ID != row.ID) continue;
        // The new row may carry another step's price and limit. Its mMainView is null, which this
        // dialog doesn't read.
        row =
            MaterialExchangeShopProductCellData::of(offered, poolOf<PlayerQueries>().getMaterial());
        show(offer());
        return row.mExchangeStatus == row.AVAILABLE;
    }
    return false;
}

Routine<bool> DialogMaterialExchangeConfirm::SendMaterialExchange(int32_t count, int32_t total) {
    // Copied first, because the callback removes this dialog and shouldn't run out of one of its
    // members.
    OwnedAction completed = mParam.onCompletedExchangeItem;
    Reply reply = co_await call(NetworkManager::callMaterialExchange, mParam.productCellData.ID,
                                total, count);
    if (reply) completed();
    co_return reply != nullptr;
}

}  // namespace game
