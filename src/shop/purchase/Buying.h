#pragma once

#include <cstdint>
#include <string>

#include "shop/purchase/OwnedAction.h"

// What all shops do alike around a purchase.
namespace game {

// Asks whether she wants it, and the server whether it still knows her; then holds back the VIP
// level-up and has the store sell it, unless an earlier payment for it has arrived meanwhile or is
// still under way, or she can't have another. `completed` runs when the goods have arrived; after a
// failure nothing does.
//     start(life(), confirmAndBuy(pack.mProductId, pack.mName, {this, [this] {
//     OnCompletedBuyItem(); }}));
Routine<> confirmAndBuy(std::string productId, std::string name, OwnedAction completed);

// Thanks her, and lets the VIP level-up come once she has answered. The screen may close meanwhile:
//     start(life(), announcePurchase());
Routine<> announcePurchase();
void unlockVipLevelUp();

// The action runs after each purchase there, and when it closes.
void openChargeScreen(OwnedAction changed);
void openChargeSale(OwnedAction changed = {});

// Asks the shop hub, which is the main screen, to show its charge tab.
struct ChargeTabWantedEvent {};

// What she paid for has arrived, perhaps long after. Any shop that is open may still be offering
// it, or asking her about it.
struct LatePurchaseEvent {
    std::string productId;
};

// Whether the item is a bundle that begins with prisms.
bool isPrismBundle(int32_t itemId);
// What an icon says of so many prisms: the item's own words and the count. Empty for no item.
std::string explainPrisms(int32_t itemId, int32_t count);

}  // namespace game
