#pragma once

#include "shop/goods/ExchangeDialog.h"
#include "shop/goods/MaterialExchangeShopViewScript.h"
#include "shop/purchase/OwnedAction.h"

namespace game {

struct ArgumentDialogMaterialExchangeConfirmParam {
    MaterialExchangeShopProductCellData productCellData;
    OwnedAction onCompletedExchangeItem;  // closes the dialog
};

// So many as her material pays for, and as are left at this price. It is
// "DialogMtrExchangeConfirm".
class DialogMaterialExchangeConfirm : public ExchangeDialog {
public:
    void OnEnabledScreen() override;

private:
    Routine<bool> SendMaterialExchange(int32_t count, int32_t total) override;
    bool readAgain() override;
    Offer offer();

    Label *mTextAvailableExchangeCount, *mTextNeedMaterialNum, *mTextConsumeMaterialNum;
    WIDGETS(mTextAvailableExchangeCount, mTextNeedMaterialNum, mTextConsumeMaterialNum)

    ArgumentDialogMaterialExchangeConfirmParam mParam;
};

}  // namespace game
