#pragma once

#include "server/hosts/StoreKey.h"
#include "shop/purchase/PurchaseManager.h"
#include "startup/HomeWorld.h"

// A player at home whose store's receipts the server accepts.
struct StoreWorld : HomeWorld {
    static constexpr const char* kReceiptCall = "shop/in_app_purchase";

    StoreWorld() { store.sign = world::StoreKey(players.path()); }

    // Taps a buy button, says yes, and pays at the store's sheet.
    void pay(const std::string& button) {
        for (const std::string& one : {button, std::string("button_Type4_Yes")}) pilot.tap(one);
        pilot.tap("mButtonPay");
    }
    long receiptsSent() const { return std::ranges::count(server->asked(), kReceiptCall); }

    engine::DesktopStore& store = ShellFixture::game.services.store;
    game::PurchaseManager& purchases = game::PurchaseManager::Instance();
};
