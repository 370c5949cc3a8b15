/*
 * Simulates purchases and keeps each one in a ledger file until the game finishes it. buy() starts
 * sell(), which has charge() ask, check and write down the sale before `purchased` is raised with
 * a signed receipt. Sales left over from earlier runs wait in mUndelivered until connect()
 * succeeds, and go out through the same signal. connect() must come before buy(), since only
 * products named there can be sold.
 */
#include "engine/platform/services/DesktopStore.h"

#include <ctime>

#include "engine/io/Files.h"
#include "engine/io/KeptFile.h"
#include "engine/records/ParsedJson.h"

namespace engine {
namespace {

struct Payload {
    std::string purchase, signature;
    FIELDS(purchase, signature)
};

struct Receipt {
    std::string payload;
    FIELDS(AS(payload, "Payload"))
};

}  // namespace

DesktopStore::DesktopStore(std::string file) : mFile(std::move(file)) {
    readKept(mFile, [this](const std::string& json) { mLedger = parsedJson<Ledger>(json); });
    // A copy: the ledger keeps these sales until finish(), whether or not they have been
    // delivered.
    mUndelivered = mLedger.unfinished;
}

Routine<std::optional<std::vector<StoreProduct>>> DesktopStore::connect(
    std::vector<std::string> productIds) {
    Outcome outcome = co_await answer();
    if (outcome != Outcome::Done) co_return std::nullopt;
    std::vector<StoreProduct> products;
    for (const std::string& id : productIds) products.push_back({id, !unavailable.contains(id)});
    mProducts = {productIds.begin(), productIds.end()};
    // The exchange empties the list, so connecting again in the same run doesn't deliver them
    // twice.
    start(mLife, deliver(std::exchange(mUndelivered, {})));
    co_return products;
}

void DesktopStore::buy(const std::string& productId, const std::string& buyer) {
    start(mLife, sell(productId, buyer));
}

Routine<> DesktopStore::sell(std::string productId, std::string buyer) {
    Sale sale{randomToken(), productId, std::time(nullptr), std::move(buyer)};
    Outcome outcome = co_await charge(sale);
    if (outcome == Outcome::Done) co_return purchased.raise(purchaseOf(sale));
    // Only a failure is told on the sheet; a player who cancelled knows it already.
    if (outcome == Outcome::Failed && sheet) co_await sheet->tellOfFailure(productId);
    failed.raise(productId, outcome);
}

Routine<Outcome> DesktopStore::charge(Sale sale) {
    if (sheet && !co_await sheet->offer(sale.productId)) co_return Outcome::Cancelled;
    Outcome outcome = co_await answer();
    if (!mProducts.contains(sale.productId) || unavailable.contains(sale.productId))
        co_return Outcome::Failed;
    if (outcome != Outcome::Done) co_return outcome;
    // What isn't written down would be lost with the program.
    mLedger.unfinished.push_back(sale);
    if (save()) co_return Outcome::Done;
    // Nothing is awaited since the push, so the last entry is still this sale.
    mLedger.unfinished.pop_back();
    co_return Outcome::Failed;
}

Routine<> DesktopStore::deliver(std::vector<Sale> sales) {
    co_await frames(1);  // after who asked has got the products
    for (const Sale& sale : sales) purchased.raise(purchaseOf(sale));
}

StorePurchase DesktopStore::purchaseOf(const Sale& sale) const {
    Sale told = sale;
    told.buyer.reset();  // a server may know the receipt by its text
    // The signature covers exactly this text, so the receipt carries it as a string within JSON
    // and not as an object, which might be written differently.
    const std::string purchase = writeJson(told);
    return {sale.id, sale.productId,
            writeJson(Receipt{writeJson(Payload{purchase, sign ? sign(purchase) : ""})}),
            sale.buyer.value_or("")};
}

void DesktopStore::finish(const std::string& purchaseId) {
    // An unknown or already finished id removes nothing, and the file isn't written.
    if (std::erase_if(mLedger.unfinished, [&](const Sale& s) { return s.id == purchaseId; }))
        save();
}

bool DesktopStore::save() {
    return files::write(mFile, writeJson(mLedger));
}

}  // namespace engine
