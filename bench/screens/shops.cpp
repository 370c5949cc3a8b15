// On a large account: opening the shop hub, scrolling its products, and a tab at rest.
#include "FrameCost.h"
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shop/charge/ChargeProductList.h"

using namespace game;

namespace {

void run(world::Tour& tour) {
    tour.game.server.makeAccountsLarge();
    tour.enterTown("shopper");
    tour.player.play(5);  // the live has been loaded by then
    tour.visit({{"Btn_Shop", "mOneItemShopView/imagebase", "", 1},
                {"mButtonItemPack", "mChargeShopView/imagebase", "", 1},
                {"ScreenShop/mButtonBack", "ScreenCityHome/mVessamorImage", "", 2}});
    engine::App& app = tour.game.client.app;
    measure("opening the shop hub from the cache", app, 2, [](int frame) {
        if (frame == 0)
            ScreenManager::Instance().ChangeScreen(ScreenName::Shop, SHOP_CATEGORY::CHARGE);
    });
    auto& list = tour.player.find("mListScript")->get<ChargeProductListScript>()->Controller();
    measure("scrolling the products", app, 10,
            [&](int frame) { list.UpdatePosition(static_cast<float>(frame % 64) / 8); });
    tour.player.tap("mButtonMaterial");
    measure("the material shop at rest", app, 10);
}

const world::Tour::Entry kEntry("bench_shops", run);

}  // namespace
