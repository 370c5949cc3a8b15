/*
 * Fills the jewel shop's list from the pool and opens the exchange dialog for a chosen product,
 * with a callback that updates the view after the purchase.
 */
#include "shop/goods/JewelShopViewScript.h"

#include "pool/player/PlayerQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shop/goods/DialogJewelTicketExchangeConfirm.h"

namespace game {

std::string JewelShopProductCell::currencyIcon(int32_t costType) const {
    return poolOf<PlayerQueries>().getItemIconDataByItemID(costType).icon_path;
}

void JewelShopProductCell::offer(const ShopProductCellData& product) {
    // The callback holds the view and not the cell, whose row may be replaced while the dialog is
    // open. The product itself is copied into the dialog's argument.
    ShopProductView* view = product.mMainView;
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogJewelTicketExchangeConfirm,
        ArgumentDialogJewelTicketExchangeConfirmParam{
            product, {view, [view] { view->OnCompletedBuyItem(); }}});
}

std::vector<ShopQueries::data_ItemShopProductData> JewelShopProductListScript::products() const {
    return poolOf<ShopQueries>().getJewelShopProducts();
}

}  // namespace game
