#pragma once

#include "shop/goods/ExchangeDialog.h"
#include "shop/goods/JewelShopViewScript.h"
#include "shop/purchase/OwnedAction.h"

namespace game {

struct ArgumentDialogJewelTicketExchangeConfirmParam {
    JewelShopProductCellData productCellData;
    OwnedAction onCompletedExchangeItem;
};

// So many jewels as her tickets pay for, whatever their row says that they cost.
class DialogJewelTicketExchangeConfirm : public ExchangeDialog {
public:
    void OnEnabledScreen() override;

private:
    Routine<bool> SendMaterialExchange(int32_t count, int32_t total) override;
    bool readAgain() override;
    Offer offer() const;

    Label* mTextConsumeItemNum;
    WIDGETS(mTextConsumeItemNum)

    ArgumentDialogJewelTicketExchangeConfirmParam mParam;
};

}  // namespace game
