/*
 * Takes a purchase from her consent to the store, thanks her afterwards and opens the charge
 * screens. Before anything is sold, confirmAndBuy stops at her no, at an arrival meanwhile, at an
 * outdated offer, at a failed call and at a product that is sold out. A flag in ScreenManager
 * holds back the VIP level-up from just before the sale until a failure or the end of the thanks
 * clears it.
 */
#include "shop/purchase/Buying.h"

#include <algorithm>

#include "common/dialogs/ArgumentScreenChargeParam.h"
#include "common/dialogs/StillOffered.h"
#include "net/Call.h"
#include "pool/player/PlayerQueries.h"
#include "pool/shop/ShopQueries.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "shell/dialogs/Ask.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"
#include "shop/purchase/PurchaseManager.h"

namespace game {
namespace {

// As the shops say by what the server has told last: she may have got it meanwhile, or bought it on
// another device.
bool isSoldOut(const std::string& productId) {
    const auto& pool = poolOf<ShopQueries>();
    // Rows of other products count as true, so one row that can still be bought decides. If two
    // rows share the id and have 0 and 2 purchases left, the second gives false and the product
    // isn't sold out. An id without a row counts as sold out.
    return std::ranges::all_of(pool.getSDPoolAll().shop_product, [&](const auto& row) {
        if (row.shop_google_id != productId) return true;
        switch (row.category_id) {
            case shop_category_DEF::CHARGE:
                return false;
            case shop_category_DEF::MONTHLY:
                return pool.isBoughtThirtyDaysPack();
            case shop_category_DEF::EXPANSION:
                return pool.isBoughtToushiProduct();
            default:
                return pool.getItemPackRemainingBuyCount(row.ID) < 1;
        }
    });
}

}  // namespace

Routine<> confirmAndBuy(std::string productId, std::string name, OwnedAction completed) {
    Bag listening;
    bool hasArrived = false;
    // Listens from before the first question, so an arrival during any of the waits below is
    // noticed. The bag is a local of the routine like the flag it writes to, and both end
    // together.
    receive<LatePurchaseEvent>(listening, [&](const auto& purchase) {
        if (purchase.productId == productId) hasArrived = true;
    });
    const int64_t asked = poolOf<PoolCore>().getNowUnixTime();
    bool isSure = co_await ask("DIALOG_PURCHASE_CONFIRM", {name});
    if (!isSure || hasArrived || !co_await isStillOffered(asked)) co_return;
    // Her town may have moved to another phone, where what she pays for here would never arrive.
    Reply shops = co_await call(NetworkManager::callGetAllProductList);
    if (!shops) co_return;
    {
        // Held for this block only, so that input is free again before another dialog may come.
        InputLock lock;  // an earlier receipt may be on its way
        co_await until([] { return !PurchaseManager::Instance().IsWaitResponse(); });
    }
    // The receipt just waited for may have been for this very product.
    if (hasArrived) co_return;
    // What is already paid for skips the test, since Purchase can then send the waiting receipt
    // instead of buying again.
    if (!PurchaseManager::Instance().isPaidFor(productId) && isSoldOut(productId))
        co_return publish(LatePurchaseEvent{productId});
    bool& lock = ScreenManager::Instance().LockVipLevelUp;
    // Locked before the call, because Purchase may run the failure action before it returns, as
    // with a product the store doesn't list. Locking afterwards would undo that unlock.
    const bool wasLocked = std::exchange(lock, true);
    if (PurchaseManager::Instance().Purchase(productId, std::move(completed), unlockVipLevelUp))
        co_return;
    // After false neither action will run, so the flag is put back by hand. If the purchase under
    // way had set it, it stays true.
    lock = wasLocked;
    co_await ask("DIALOG_PURCHASE_UNDERWAY", {name});
}

Routine<> announcePurchase() {
    struct Unlock {  // also when her screen goes before she has answered
        ~Unlock() {
            // The manager may be gone already when the routine is destroyed.
            if (ScreenManager::HasInstance()) unlockVipLevelUp();
        }
    } unlock;
    // By now she may be drawing, or reading a story.
    co_await until([] { return ScreenManager::Instance().IsPlayableInstantAdv(); });
    co_await ask("DIALOG_PURCHASE_COMPLETE");
}

void unlockVipLevelUp() {
    ScreenManager::Instance().LockVipLevelUp = false;
}

void openChargeScreen(OwnedAction changed) {
    ScreenManager::Instance().AddDialog(
        ScreenName::Charge,
        ArgumentScreenChargeParam{ShopQueries::SaleMode::Normal, std::move(changed)});
}

void openChargeSale(OwnedAction changed) {
    ScreenManager::Instance().AddDialog(
        ScreenName::ChargeSale,
        ArgumentScreenChargeParam{ShopQueries::SaleMode::Sale, std::move(changed)});
}

bool isPrismBundle(int32_t itemId) {
    const data::SD_Item* item = poolOf<PlayerQueries>().getSDItemData(itemId);
    // Only the first nested item decides: a bundle with prisms in second place gives false. The
    // test for empty has to come before front().
    if (!item || item->usage != item_usage_DEF::NESTED || item->nested.empty()) return false;
    int32_t type = item->nested.front().item_type;
    return type == item_type_DEF::PRISMFREE || type == item_type_DEF::PRISMPAY;
}

std::string explainPrisms(int32_t itemId, int32_t count) {
    const data::SD_Item* item = poolOf<PlayerQueries>().getSDItemData(itemId);
    if (!item) return "";
    return item->explain + TextManager::instance().GetConbineText("PRISM_NUM_UNIT_V", {count});
}

}  // namespace game
