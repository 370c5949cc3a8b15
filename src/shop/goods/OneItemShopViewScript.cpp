/*
 * Sells the bazaar's goods one at a time and lets her replace them for prisms or another item.
 * Both actions run as routines in the same order: ask her, check that the offer still stands,
 * check her funds where prisms or a price are due, then send. A lapsed offer or a refused request
 * ends in FetchAnew, while a shortage ends quietly after canPay has told her. Filling the list
 * also decides between the goods and the notice that there are none.
 */
#include "shop/goods/OneItemShopViewScript.h"

#include "base/addresses/AppDefine.h"
#include "base/helpers/CommonEnum.h"
#include "common/dialogs/StillOffered.h"
#include "net/Call.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/text/TextManager.h"
#include "shop/hub/ScreenShop.h"

namespace game {
namespace {

constexpr int32_t kForPrisms = -1;  // the item of a refresh's cost
constexpr int kNewGoodsAt = 4;      // o'clock

}  // namespace

std::string OneItemShopProductCell::currencyIcon(int32_t costType) const {
    return AppDefine::getResourceURL_RESOUCEITEMICON(costType);
}

// Static and given its product by value, so it depends on the view but not on the cell that
// started it.
Routine<> OneItemShopProductCell::SendBuyItem(OneItemShopProductCellData product) {
    ShopProductView& shop = *product.mMainView;
    bool isSure = co_await ask("DIALOG_PURCHASE_CONFIRM", {product.mProductName});
    if (!isSure) co_return;
    if (!co_await isStillOffered(NetworkManager::callGetAllProductList))
        co_return ScreenManager::Instance().FetchAnew();
    // Checked after the waits, because her funds may have changed since the click.
    if (!shop.canPay(product.mCurrencyId, product.mPrice)) co_return;
    // Held just for the buy request and released before the reply is looked at, so a refusal can't
    // leave it set.
    ScreenManager::Instance().LockVipLevelUp = true;
    Reply reply = co_await call(NetworkManager::callBuyShopItem, product.mProductId,
                                product.mCurrencyId, product.mPrice, 1);
    ScreenManager::Instance().LockVipLevelUp = false;
    if (!reply) co_return ScreenManager::Instance().FetchAnew();
    shop.OnCompletedBuyItem();
}

std::vector<ShopQueries::data_ItemShopProductData> OneItemShopProductListScript::products() const {
    return poolOf<ShopQueries>().getOneItemShopProducts();
}

void OneItemShopViewScript::onStart() {
    ShopProductView::onStart();
    mButtonUpdate->onClick(life(), [this] { OnClickedUpdateButton(); });
}

void OneItemShopViewScript::UpdateList(bool isReset) {
    ShopProductView::UpdateList(isReset);
    // Must follow the base call, which fills the list that is counted here.
    SetItemNothing(mListScript->GetListCount() < 1);
    UpdateUpdatedProductsTime();
}

void OneItemShopViewScript::SetItemNothing(bool empty) {
    mTextItemNothing->object().setActive(empty);
    // The list is made transparent instead of inactive; the pager buttons are switched off
    // altogether.
    canvasGroupProductsListView->alpha = empty ? 0 : 1;
    for (CustomButton* pager : {mButtonNext, mButtonPrev}) pager->object().setActive(!empty);
}

void OneItemShopViewScript::UpdateUpdatedProductsTime() {
    int64_t next = poolOf<PoolCore>().getNextDayStart(kNewGoodsAt);
    mTextUpdatedProductsTime->setText(TextManager::instance().GetConbineText(
        "UPDATE_TIME_V", {TextManager::getTimeStampText(next)}));
}

void OneItemShopViewScript::OnClickedUpdateButton() {
    auto cost = poolOf<ShopQueries>().getDataForReloadProducts();
    // Without a known cost the click does nothing.
    if (!cost) return;
    // Checked before the question too, so she isn't asked to confirm a price that she can't pay.
    if (cost->item_id == kForPrisms && !canPay(shop_cost_type_DEF::PRISM, cost->num)) return;
    start(life(), sendUpdateProducts(cost->item_id, cost->num));
}

Routine<> OneItemShopViewScript::sendUpdateProducts(int32_t itemId, int32_t num) {
    // An item of -1 means that prisms are spent, and the question then names the amount. Any other
    // item gets the free question without a number.
    bool isPaid = itemId == kForPrisms;
    bool isSure = co_await ask(isPaid ? "DIALOG_PAID_UPDATE_SHOPPRODUCTS_CONFIRM"
                                      : "DIALOG_FREE_UPDATE_SHOPPRODUCTS_CONFIRM",
                               isPaid ? Words{num} : Words{});
    if (!isSure) co_return;
    if (!co_await isStillOffered(NetworkManager::callGetAllProductList))
        co_return ScreenManager::Instance().FetchAnew();
    // Checked again, since prisms may have been spent while the question was open.
    if (isPaid && !canPay(shop_cost_type_DEF::PRISM, num)) co_return;
    Reply reply = co_await call(NetworkManager::callUpdateProducts, itemId, num);
    if (!reply) co_return ScreenManager::Instance().FetchAnew();
    // The goods are new ones, so the list is reset, unlike after a purchase.
    UpdateList(true);
    mShopScreen->UpdateResourcesData();
}

}  // namespace game
