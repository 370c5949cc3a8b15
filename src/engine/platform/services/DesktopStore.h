#pragma once

#include <functional>
#include <optional>
#include <set>

#include "engine/core/Bag.h"
#include "engine/platform/services/StandIn.h"
#include "engine/platform/services/Store.h"
#include "engine/records/Fields.h"

namespace engine {

// A store without a till: everything is sold for nothing. It keeps what was bought and not
// finished in a file, as a true store does.
//
// The "Payload" of its receipts is a JSON object of "purchase", a JSON text with the purchase's
// "id", "productId" and "time", and "signature", what `sign` makes of that text. Who the buyer is
// stands only in the file.
class DesktopStore : public Store, public StandIn {
public:
    // Where the player is asked, as a true store does outside the game.
    class Sheet {
    public:
        virtual Routine<bool> offer(std::string productId) = 0;  // true: she buys it
        virtual Routine<> tellOfFailure(std::string productId) = 0;

    protected:
        ~Sheet() = default;
    };

    explicit DesktopStore(std::string file);  // throws UnusableFile rather than lose a purchase

    Sheet* sheet = nullptr;                                        // none: it sells unasked
    std::function<std::string(const std::string& purchase)> sign;  // unset: nothing is signed
    std::set<std::string> unavailable;                             // products that aren't on sale

    Routine<std::optional<std::vector<StoreProduct>>> connect(
        std::vector<std::string> productIds) override;
    void buy(const std::string& productId, const std::string& buyer = "") override;
    void finish(const std::string& purchaseId) override;

private:
    struct Sale {
        std::string id, productId;
        int64_t time = 0;
        std::optional<std::string> buyer;
        FIELDS(id, productId, time, buyer)
    };
    struct Ledger {
        std::vector<Sale> unfinished;
        FIELDS(unfinished)
    };
    Routine<> sell(std::string productId, std::string buyer);
    Routine<Outcome> charge(Sale sale);
    Routine<> deliver(std::vector<Sale> sales);
    StorePurchase purchaseOf(const Sale& sale) const;
    bool save();

    std::string mFile;
    Ledger mLedger;
    std::vector<Sale> mUndelivered;  // of earlier runs
    std::set<std::string> mProducts;
    Bag mLife;
};

}  // namespace engine
