/*
 * Links the counter's product list to the shop hub: a purchase is told to the hub, then drawn
 * here.
 */
#include "shop/charge/ChargeShopViewScript.h"

#include "shop/hub/ScreenShop.h"

namespace game {

void ChargeShopViewScript::onStart() {
    mCounter->list().SetOnCompletedBuyItem([this] { OnCompletedBuyItem(); });
    UpdateStatus();
}

void ChargeShopViewScript::OnCompletedBuyItem() {
    mShopScreen->OnCompletedBuyItem();
    UpdateStatus();
    UpdateList(true);
}

}  // namespace game
