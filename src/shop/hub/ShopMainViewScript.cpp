/*
 * Shows one of the hub's six views at a time and has it read the pool anew. A change of category
 * switches the views, refreshes the chosen one from the top of its list and then notes the visit.
 * Three views are filled at once; the charge, thirty-day and investment views wait in a routine
 * until the store has started. That routine is held in a bag which each refresh empties first, so
 * at most one wait is pending.
 */
#include "shop/hub/ShopMainViewScript.h"

#include "base/settings/SettingSaveData.h"
#include "pool/core/Values.h"
#include "pool/story/TutorialQueries.h"
#include "shop/hub/ScreenShop.h"
#include "shop/purchase/PurchaseManager.h"

namespace game {

using enum SHOP_CATEGORY;

void ShopMainViewScript::belongTo(ScreenShop& hub) {
    // The views call the hub through this pointer without a check, for example after a purchase,
    // so it has to be set before she can tap anything in them.
    for (ShopView* view : std::initializer_list<ShopView*>{
             mChargeShopView, mOneItemShopView, m30DaysPackShopView, mToushiShopView,
             mJewelShopView, mMaterialExchangeShopView}) {
        view->mShopScreen = &hub;
    }
}

void ShopMainViewScript::ChangeMainView(SHOP_CATEGORY category) {
    const std::pair<SHOP_CATEGORY, Component*> views[] = {
        {CHARGE, mChargeShopView},         {ONE_ITEM, mOneItemShopView},
        {THIRTYDAYS, m30DaysPackShopView}, {TOUSHI, mToushiShopView},
        {JEWEL, mJewelShopView},           {MATERIAL, mMaterialExchangeShopView}};
    for (auto [its, view] : views) view->object().setActive(its == category);
    refresh(category, true);
    noteVisit(category);
}

void ShopMainViewScript::refresh(SHOP_CATEGORY category, bool isReset) {
    // Ends the wait of an earlier refresh, even if the new category needs no store. Otherwise a
    // tab that she has left could still be filled later.
    mPurchaseManagerInitializedDisposable.clear();
    switch (category) {
        case ONE_ITEM:
            return mOneItemShopView->UpdateList(isReset);
        case JEWEL:
            return mJewelShopView->UpdateList(isReset);
        case MATERIAL:
            return mMaterialExchangeShopView->UpdateList(isReset);
        case CHARGE:
            // The status is updated without waiting for the store. The list of the same view comes
            // after the wait, by way of the default branch.
            mChargeShopView->UpdateStatus();
            [[fallthrough]];
        default:
            start(mPurchaseManagerInitializedDisposable, refreshWithStore(category, isReset));
    }
}

Routine<> ShopMainViewScript::refreshWithStore(SHOP_CATEGORY category, bool isReset) {
    co_await until([] { return PurchaseManager::Instance().IsInitialized(); });
    if (category == CHARGE) mChargeShopView->UpdateList(isReset);
    if (category == THIRTYDAYS) m30DaysPackShopView->UpdateView();
    if (category == TOUSHI) mToushiShopView->UpdateView(isReset);
}

// Some views are explained at the first visit, and some have a marker until the day's first.
void ShopMainViewScript::noteVisit(SHOP_CATEGORY category) {
    const auto& pool = poolOf<TutorialQueries>();
    auto watch = [&](const char* key) {
        SettingSaveData::SaveShopScreenWatchTime(key, saturated(pool.getNowUnixTime()));
    };
    if (category == THIRTYDAYS) pool.checkAndOpenSpotTutorial_SHOP_MONTHLY();
    if (category == TOUSHI) pool.checkAndOpenSpotTutorial_SHOP_EXPANSION();
    if (category == MATERIAL) pool.checkAndOpenSpotTutorial_Shop_MaterialRelease();
    if (category == ONE_ITEM) watch(SettingSaveData::SAVE_KEY_ONEITEMSHOP_WATCHTIME);
    if (category == THIRTYDAYS) watch(SettingSaveData::SAVE_KEY_THIRTYDAYSSHOP_WATCHTIME);
}

}  // namespace game
