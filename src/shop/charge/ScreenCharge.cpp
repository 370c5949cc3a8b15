/*
 * Runs the screen that sells prisms and packs, in the normal and the sale mode. Enabling it blanks
 * the figures and starts the purchase manager; the products are listed once that is ready. From
 * then on a late purchase, a finished one or a change in the watched values draws the screen
 * again. Whoever opened it is told after a purchase and on the way out.
 */
#include "shop/charge/ScreenCharge.h"

#include "base/settings/SettingSaveData.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "pool/shop/ShopQueries.h"
#include "shell/screens/ScreenManager.h"
#include "shop/purchase/Buying.h"
#include "shop/purchase/PurchaseManager.h"

namespace game {

using SaleMode = ShopQueries::SaleMode;

void ScreenCharge::OnEnabledScreen() {
    const auto* param = argument<ArgumentScreenChargeParam>();
    // Without an argument the defaults apply.
    mParam = param ? *param : ArgumentScreenChargeParam();
    // Blanked at once, since the real values are drawn only when the purchase manager is ready,
    // which may take a while.
    mPurse.clear();
    mCounter->clearStatus();
    for (CustomButton* button : {mButtonClose, mButtonOk})
        button->onClick(shown(), [this] { OnBackKey(); });
    if (mButtonSale) (*mButtonSale)->onClick(shown(), [this] { OnClickedSaleButton(); });
    start(shown(), CheckPurchaseManagerInitialized());
    PurchaseManager::Instance().Initialize({this, [this] { OnCompletedBuyItem(); }});
}

Routine<> ScreenCharge::CheckPurchaseManagerInitialized() {
    co_await until([] { return PurchaseManager::Instance().IsInitialized(); });
    OnPurchaseManagerInitialized();
}

void ScreenCharge::OnPurchaseManagerInitialized() {
    // Set before the first refresh, so a product can't be bought from this list without the screen
    // hearing of it.
    mCounter->list().SetOnCompletedBuyItem([this] { OnCompletedBuyItem(); });
    refresh();
    receive<LatePurchaseEvent>(shown(), [this](const auto&) { refresh(); });
    // A live that she has booked may cost prisms, and each day has its own packs.
    const auto& shop = poolOf<ShopQueries>();
    const auto& player = poolOf<PlayerQueries>();
    // Gathers what the screen depends on into one value to compare. The stocks are added up: packs
    // with 2 and 3 left give 5, and buying one makes it 4.
    auto shownNow = [this, &shop, &player] {
        int64_t stock = 0;
        for (const auto& pack : shop.getPackItemShopProducts(mParam.mSaleMode, true))
            stock += pack.mStockNum;
        return std::tuple(player.getRealMoneyCoin(), player.getPlayerVipLevel(),
                          shop.getPackItemSellEndTimeNum(), stock,
                          shop.CheckChargeProductsCount(SaleMode::Sale));
    };
    // Passes false so that a change in the background doesn't throw the list back to the top.
    follow(shown(), shownNow, [this](const auto&) { refresh(false); });
    SettingSaveData::SaveShopScreenWatchTime(SettingSaveData::SAVE_KEY_CHARGE_WATCHTIME,
                                             saturated(shop.getNowUnixTime()));
}

void ScreenCharge::UpdateStatus() {
    mPurse.show();
    mCounter->UpdateStatus();
    // The way to the sale shows while the sale has something to offer.
    bool hasSale = poolOf<ShopQueries>().CheckChargeProductsCount(SaleMode::Sale) > 0;
    if (mButtonSale) (*mButtonSale)->object().setActive(hasSale);
}

void ScreenCharge::refresh(bool isReset) {
    mCounter->list().UpdateList(mParam.mSaleMode, isReset);
    UpdateStatus();
}

void ScreenCharge::OnClickedSaleButton() {
    openChargeSale({this, [this] { UpdateStatus(); }});
}

void ScreenCharge::OnCompletedBuyItem() {
    // Must come before the count below, which would otherwise still include the product just
    // bought.
    refresh();
    start(life(), announcePurchase());
    tellOpener();
    // A sale with nothing left closes itself. It removes the screen directly, as OnBackKey() would
    // tell the opener a second time.
    if (mParam.mSaleMode == SaleMode::Sale && mCounter->list().GetListCount() == 0)
        ScreenManager::Instance().RemoveScreen(ScreenID);
}

void ScreenCharge::OnBackKey() {
    tellOpener();
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

void ScreenCharge::tellOpener() const {
    // Copied first, so the callback stays alive even if it leads to mParam being replaced.
    if (auto action = mParam.mOnCompletedBuyItemCallBack) action();
}

}  // namespace game
