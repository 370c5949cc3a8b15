#include "shop/charge/ChargeShopViewScript.h"

namespace game {

void ChargeShopViewScript::onStart() {
    mCounter->list().SetOnCompletedBuyItem([this] { OnCompletedBuyItem(); });
    UpdateStatus();
}

void ChargeShopViewScript::OnCompletedBuyItem() {
    if (onCompletedInHub) onCompletedInHub();
    UpdateStatus();
    UpdateList(true);
}

}  // namespace game
