#include "shop/goods/DialogMaterialExchangeConfirm.h"

#include "net/Call.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogMaterialExchangeConfirm::OnEnabledScreen() {
    mParam = std::any_cast<ArgumentDialogMaterialExchangeConfirmParam>(Argument);
    const MaterialExchangeShopProductCellData& row = mParam.productCellData;
    int64_t affordable = DataPoolManager::GetInstance().getMaterial() / std::max(row.Price, 1);
    mTextAvailableExchangeCount->setText(TextManager::instance().GetConbineText(
        "AVAILABLE_EXCHANGE_COUNT_V", {row.mRemainingExchangeCount}));
    mTextNeedMaterialNum->setText(std::to_string(row.Price));
    present({row.name, row.itemId, row.num, row.Price,
             std::min(saturated(affordable), row.mRemainingExchangeCount)},
            *mTextConsumeMaterialNum);
}

Routine<> DialogMaterialExchangeConfirm::SendMaterialExchange(int32_t count, int32_t total) {
    OwnedAction completed = mParam.onCompletedExchangeItem;
    Reply reply = co_await call(NetworkManager::callMaterialExchange, mParam.productCellData.ID,
                                total, count);
    if (reply) completed();
}

}  // namespace game
