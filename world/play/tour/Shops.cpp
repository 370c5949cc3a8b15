// The shop hub's six tabs, what is bought in them, and the shop for VS points.
#include "play/Tour.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace world {
namespace {

// Goes through the shop hub from tab to tab, refreshing the bazaar, buying the thirty days, the
// plan, jewels and material, and ends in the shop for VS points. The order counts, since each
// purchase closes its own questions and messages before the next tab is tapped.
void play(Tour& tour) {
    tour.enterTown("shopper");
    // The bazaar is refreshed twice, and the picture is of the second question, once the first
    // refresh is done. The thirty days and the plan each raise the VIP level, so
    // DialogPlayerVipLevelUp has to be closed before mAfterView can be seen.
    tour.visit({
        {"Btn_Shop", "mOneItemShopView/imagebase", "bazaar", 1},
        {"mButtonUpdate", "button_Type4_Yes", ""},
        {"button_Type4_Yes", "", ""},
        {"mButtonUpdate", "button_Type4_Yes", "refresh_for_prisms"},
        {"button_Type4_Yes", "", ""},
        {"mButtonItemPack", "mChargeShopView/imagebase", "prisms"},

        {"mButton30DaysPack", "mBeforeView", "thirty_days"},
        {"m30DaysPackShopView/mButtonBuy", "", ""},
        {"button_Type4_Yes", "", ""},
        {"mButtonPay", "", ""},
        {"button_Type1_OK", "DialogPlayerVipLevelUp/mButtonOutView", ""},
        {"DialogPlayerVipLevelUp/mButtonOutView", "mAfterView", "thirty_days_bought", 1},

        {"mButtonToushi", "mToushiShopView/imagebase", "plan"},
        {"mToushiShopView/mButtonBuy", "", ""},
        {"button_Type4_Yes", "", ""},
        {"mButtonPay", "", ""},
        {"button_Type1_OK", "DialogPlayerVipLevelUp/mButtonOutView", ""},
        {"DialogPlayerVipLevelUp/mButtonOutView", "mAfterView", ""},
        {"mToushiShopView/mButtonNext", "", "plan_bought", 1},

        {"mButtonJewel", "mJewelShopView/imagebase", "jewels"},
        {"mJewelShopView/mButtonBuy", "mButtonAdd", ""},
        {"mButtonAdd", "", "how_many_jewels"},
        {"mButtonDecide", "", ""},
        {"button_Type1_OK", "", ""},

        {"mButtonMaterial", "mMaterialExchangeShopView/imagebase", "material"},
        {"mButtonExchange", "mButtonAdd10", ""},
        {"mButtonAdd10", "", "how_many_hearts"},
        {"mButtonDecide", "Text_Detail", "", 1.5},
    });
    // Reached by its screen name, straight from the hub.
    game::ScreenManager::Instance().ChangeScreen(game::ScreenName::PvpShop);
    tour.visit({{"", "ScreenPvpShop/imagebase", "prizes", 1}});
}

const Tour::Entry kEntry("shops", play);

}  // namespace
}  // namespace world
