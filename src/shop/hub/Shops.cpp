/*
 * Makes the shops known to the layout loader and the screen table. Widgets and lists are
 * registered under the names that layouts use for them, then the style is loaded and the screens
 * are added. It has to run before a layout with these widgets is loaded or one of these screens is
 * opened.
 */
#include "shop/hub/Shops.h"

#include "shell/Feature.h"
#include "shell/lists/ListWidgets.h"
#include "shell/screens/ScreenName.h"
#include "shop/goods/DialogJewelTicketExchangeConfirm.h"
#include "shop/goods/DialogMaterialExchangeConfirm.h"
#include "shop/hub/ScreenShop.h"
#include "shop/pvp/ScreenPvpShop.h"

namespace game {

void installShops(const Feature& feature) {
    LayoutLoader& layouts = feature.layouts;
    layouts.registerWidget<ShopMainViewScript>("ShopMainViewScript");
    layouts.registerWidget<HappyShopViewScript>("HappyShopViewScript");
    layouts.registerWidget<OneItemShopViewScript>("OneItemShopViewScript");
    layouts.registerWidget<JewelShopViewScript>("JewelShopViewScript");
    layouts.registerWidget<MaterialExchangeShopViewScript>("MaterialExchangeShopViewScript");
    layouts.registerWidget<ToushiShopViewScript>("ToushiShopViewScript");
    // The layout names its template for a daily gift under "bonus". The view makes one copy of it
    // for each gift.
    layouts.registerWidget<ThirtyDaysPackShopViewScript>("ThirtyDaysPackShopViewScript")
        .attribute("bonus", &ThirtyDaysPackShopViewScript::mDailyBonusPartsTemplate);
    registerList<OneItemShopProductListScript, OneItemShopProductCell>(
        layouts, "OneItemShopProductListScript");
    // "nothing" is the object that ShopList::show reveals when there are no rows. A list
    // registered without it leaves the reference empty, which show allows for.
    registerList<JewelShopProductListScript, JewelShopProductCell>(layouts,
                                                                   "JewelShopProductListScript")
        .attribute("nothing", &JewelShopProductListScript::nothing);
    registerList<MaterialExchangeShopProductListScript, MaterialExchangeShopProductCell>(
        layouts, "MaterialExchangeShopProductListScript")
        .attribute("nothing", &MaterialExchangeShopProductListScript::nothing);
    registerList<ToushiShopRewardListScript, ToushiShopRewardCell>(layouts,
                                                                   "ToushiShopRewardListScript");
    registerList<PVPShopItemListScript, PVPShopItemCell>(layouts, "PVPShopItemListScript")
        .attribute("nothing", &PVPShopItemListScript::nothing);
    // Loaded after the registrations, so the widget names above are known by then.
    layouts.loadStyle("layouts/ShopWidgets.xml");

    SCREEN(ScreenShop);
    SCREEN(ScreenPvpShop);
    SCREEN(DialogJewelTicketExchangeConfirm);
    ScreenTable::add<DialogMaterialExchangeConfirm>(ScreenName::DialogMaterialExchangeConfirm);
}

}  // namespace game
