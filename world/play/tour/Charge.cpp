// Prisms for money: the charge screens, the store's sheet, and what paying players get.
#include "play/Tour.h"

namespace world {
namespace {

void play(Tour& tour) {
    tour.enterTown("customer");
    tour.visit({
        {"btn_Charge1", "ScreenCharge/mButtonBuy", "prisms", 1},
        {"mButtonChargePrivilegeConfirm", "mCumulativeObject", "rewards_of_the_day", 1},
        {"mButtonContinuityPrivilegeTab", "mContinuityObject", "rewards_in_a_row"},
        {"DialogChargePrivilegeConfirm/mButtonOK", "", ""},
        {"mButtonVipPrivilegeConfirm", "mTextVipLevelNum", ""},
        {"DialogVipPrivilegeDetail/mButtonPrev", "", "vip_privileges", 1},
        {"vip5/mButtonKnowAboutVip", "DialogCommonWebview/buttonClose", "about_vip", 1},
        {"DialogCommonWebview/buttonClose", "", ""},
        {"DialogVipPrivilegeDetail/mButtonOK", "", ""},
        {"mButtonImportantSubjects", "DialogCommonWebview/buttonClose", "legal_notes", 1},
        {"DialogCommonWebview/buttonClose", "", ""},
        {"ScreenCharge/mButtonSale", "ScreenChargeSale/mButtonBuy", "sale", 1},
        {"ScreenChargeSale/mButtonOk", "", ""},
    });
    // Pages on four times, with half a second of play after each tap for the list to move, two
    // seconds in all.
    for (int i = 0; i < 4; ++i) {
        tour.player.tap("ScreenCharge/mButtonNext");
        tour.player.play(0.5);
    }
    tour.picture("packs");
    // Has to be set before the first mButtonPay. Nothing sets it back, and yet the second purchase
    // below is expected to succeed, so the failure is meant for one payment only.
    tour.game.client.services.store.next = engine::Outcome::Failed;
    // Buys the same pack twice: the first attempt ends in the failure and is left, the second in
    // the thanks. The new VIP level is told only after the charge screen is closed with mButtonOk.
    tour.visit({
        {"city.coin5/mButtonBuy", "", ""},
        {"button_Type4_Yes", "mButtonPay", "store"},
        {"mButtonPay", "mButtonLeave", "store_failure"},
        {"mButtonLeave", "", ""},
        {"city.coin5/mButtonBuy", "", ""},
        {"button_Type4_Yes", "", ""},
        {"mButtonPay", "button_Type1_OK", "thanks"},
        {"button_Type1_OK", "", ""},
        {"ScreenCharge/mButtonOk", "DialogPlayerVipLevelUp/mButtonOutView", "vip_level_up", 0.8},
    });
}

const Tour::Entry kEntry("charge", play);

}  // namespace
}  // namespace world
