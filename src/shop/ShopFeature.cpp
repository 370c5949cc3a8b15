#include "shop/ShopFeature.h"

#include "shell/Feature.h"
#include "shop/purchase/PurchaseManager.h"
#include "shop/Screens.h"

namespace game {

void installShop(const Feature& feature) {
    feature.managers.add<PurchaseManager>();
}

}  // namespace game
