/*
 * Sets up the shop at start: it adds the managers, then registers widgets and screens.
 */
#include "shop/ShopFeature.h"

#include "shell/Feature.h"
#include "shell/screens/ScreenName.h"
#include "shop/charge/ChargeWidgets.h"
#include "shop/gacha/GachaWidgets.h"
#include "shop/hub/Shops.h"
#include "shop/purchase/PurchaseManager.h"
#include "shop/Screens.h"

namespace game {

void installShop(const Feature& feature) {
    // The right side of an assignment runs first, so StoreIAPManager is added before
    // PurchaseManager.
    feature.managers.add<PurchaseManager>().mStoreIapManager =
        &feature.managers.add<StoreIAPManager>();
    feature.managers.add<TestStoreSheet>(feature.layouts);
    registerChargeWidgets(feature.layouts);
    SCREEN(ScreenCharge);
    // A second name for the same class.
    ScreenTable::add<ScreenCharge>(ScreenName::ChargeSale);
    SCREEN(DialogChargePrivilegeConfirm);
    SCREEN(DialogVipPrivilegeDetail);
    SCREEN(DialogPlayerVipLevelUp);
    registerGachaWidgets(feature.layouts);
    SCREEN(ScreenGacha);
    SCREEN(DialogGachaDetail);
    installShops(feature);
}

}  // namespace game
