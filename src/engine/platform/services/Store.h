#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/core/Routine.h"
#include "engine/core/Signal.h"
#include "engine/platform/services/Outcome.h"

namespace engine {

struct StoreProduct {
    std::string id;
    bool isAvailable = false;
};

// Something the player has paid for. It stays the store's to deliver until it is finished.
struct StorePurchase {
    std::string id;
    std::string productId;
    // A JSON object for the game's server, to be passed on as it is: its "Payload" is the store's
    // own receipt. It is worth money: never log it.
    std::string receipt;
    std::string buyer = {};  // what `buy` was told; empty if nothing
};

// Sells what can be bought again and again for money.
class Store {
public:
    virtual ~Store() = default;

    // Makes contact and gives the products in the order asked for, or nothing if it failed. The
    // purchases of earlier runs that were never finished are delivered after that.
    virtual Routine<std::optional<std::vector<StoreProduct>>> connect(
        std::vector<std::string> productIds) = 0;
    // Asks the player for the money; `purchased` or `failed` tells how it ended. The store keeps
    // with the purchase which of this device's accounts it is for.
    virtual void buy(const std::string& productId, const std::string& buyer = "") = 0;
    // The player has got what was paid for.
    virtual void finish(const std::string& purchaseId) = 0;

    Signal<const StorePurchase&> purchased;
    Signal<const std::string&, Outcome> failed;  // the product's id
};

}  // namespace engine
