#include "shop/purchase/StoreIAPManager.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "base/device/Services.h"
#include "base/settings/SettingSaveData.h"
#include "engine/core/Log.h"
#include "engine/records/Fields.h"
#include "net/Call.h"
#include "net/errorcode_DEF.h"
#include "net/singleRPCrequest.h"
#include "pool/core/Values.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shop/purchase/Buying.h"

namespace game {
namespace {

struct Receipt {
    std::string receipt;
    FIELDS(receipt)
};

// The receipts on their way to the server, as they stand in the local settings.
struct PurchaseReceipt {
    int32_t id = 0;
    std::vector<Receipt> receiptList;
    FIELDS(id, receiptList)

    static std::optional<PurchaseReceipt> load() {
        PurchaseReceipt record;
        if (!parseJson(SettingSaveData::GetReceipt(), record)) return std::nullopt;
        return record;
    }
    static void add(const std::string& receipt) {
        PurchaseReceipt record = load().value_or(PurchaseReceipt());
        auto& list = record.receiptList;
        if (std::ranges::find(list, receipt, &Receipt::receipt) == list.end())
            list.push_back({receipt});
        SettingSaveData::SetReceipt(writeJson(record));
    }
    static void remove(const std::string& receipt) {
        auto record = load();
        if (!record) return;
        std::erase_if(record->receiptList, [&](const auto& one) { return one.receipt == receipt; });
        logInfo("receipts on their way: ", record->receiptList.size());
        SettingSaveData::SetReceipt(writeJson(*record));
    }
};

struct Envelope {
    std::string Payload;
    FIELDS(Payload)
};

bool hasPayload(const StorePurchase& purchase) {
    Envelope envelope;
    return parseJson(purchase.receipt, envelope) && !envelope.Payload.empty();
}

void SendRevenueEvent_ByStoreSpecifigID(const std::string& productId) {
    for (const auto& payment : AppDefine::ADJUST_CHECK_PAYMENT_LIST()) {
        const auto* row = poolOf<PlayerQueries>().getSDShopProduct(payment.shopId);
        if (!row || row->shop_google_id != productId) continue;
        platformServices()->tracking.track({payment.token, static_cast<double>(row->price), "JPY"});
        return;
    }
}

// What she has paid for in another town of hers waits until she is there.
bool isForThisTown(const StorePurchase& purchase) {
    if (singleRPCrequest::session_id.empty()) return false;  // she is in none
    const auto& pool = poolOf<PlayerQueries>();
    const auto world = toNumber<int32_t>(purchase.buyer);
    return pool.checkSelectedWorld(world) || !pool.hasTownIn(world);
}

// Prisms are sold again and again. Of anything else she might pay for one that can't be given.
bool isLimited(const std::string& productId) {
    const auto* row =
        poolOf<PlayerQueries>()
            .masterRow<&data::SD_root::shop_product, &data::SD_Shop_product::shop_google_id>(
                productId);
    return row && (row->buy_limit > 0 || row->category_id != shop_category_DEF::CHARGE);
}

int64_t lastLogin() {
    return NetworkManager::Instance().answeredAt(NetworkManager::callLogin);
}

// The server has said no to the latest receipt, and isn't only busy or closed.
bool wasRefused() {
    const int32_t code = NetworkManager::Instance().refusalOf(NetworkManager::callPurchaseProduct);
    return code != 0 && code != errorcode_DEF::RETRY_TRANSACTION &&
           code != errorcode_DEF::AT_MAINTENANCE;
}

}  // namespace

// --- the store ---

void StoreIAPManager::Initialize(std::function<void()> onCompleted,
                                 std::vector<std::string> productids,
                                 OwnedAction restoreSuccessCallback) {
    if (IsInitialized()) {
        if (successCallback.isOrphaned()) successCallback = restoreSuccessCallback;
        mIsVisitedMeanwhile = !mSending.isEmpty();
        auto waiting = next();
        if (waiting == productList.end() || mIsVisitedMeanwhile) return;
        successCallback = std::move(restoreSuccessCallback);
        send(waiting);
        return;
    }
    mOnInitializeCmpleted = std::move(onCompleted);
    successCallback = std::move(restoreSuccessCallback);
    PlatformServices* services = platformServices();
    if (services && mConnecting.isEmpty())
        start(mConnecting, connect(services->store, std::move(productids)));
}

Routine<> StoreIAPManager::connect(Store& store, std::vector<std::string> productids) {
    store.purchased.on(mListening, [this](const auto& purchase) { ProcessPurchase(purchase); });
    store.failed.on(mListening, [this](const auto& productId, Outcome outcome) {
        OnPurchaseFailed(productId, outcome);
    });
    auto products = co_await store.connect(std::move(productids));
    products ? OnInitialized(store, std::move(*products)) : OnInitializeFailed();
}

void StoreIAPManager::OnInitialized(Store& store, std::vector<StoreProduct> products) {
    mStore = &store;
    mProductList = std::move(products);
    std::erase_if(mProductList, [](const StoreProduct& product) { return !product.isAvailable; });
    if (mOnInitializeCmpleted) mOnInitializeCmpleted();
}

bool StoreIAPManager::Purchase(const std::string& productId, OwnedAction success,
                               std::function<void()> onFail) {
    if (waitingFor(productId) == productList.end() && mUnderWay.contains(productId)) return false;
    successCallback = std::move(success);
    failCallback = std::move(onFail);
    sendOrBuy(productId);
    return true;
}

void StoreIAPManager::sendOrBuy(const std::string& productId) {
    if (auto waiting = waitingFor(productId); waiting != productList.end()) {
        waiting->isLost = false;
        return send(waiting);
    }
    if (std::ranges::find(mProductList, productId, &StoreProduct::id) == mProductList.end())
        return fail();
    mUnderWay.insert(productId);
    mStore->buy(productId, std::to_string(poolOf<PlayerQueries>().getWorldID()));
}

void StoreIAPManager::OnPurchaseFailed(const std::string& productId, Outcome outcome) {
    mUnderWay.erase(productId);
    _isWaitResponse = false;
    // It may sell no other while one waits. So that one is sent again when she next taps.
    for (Unsent& one : productList) {
        if (outcome == Outcome::Failed && one.purchase.productId == productId)
            one.refusals = std::min(one.refusals, 1);
    }
    fail();
}

void StoreIAPManager::ProcessPurchase(const StorePurchase& purchase) {
    if (mHasArrived.contains(purchase.id)) return OnDeliveredAgain(purchase);
    const bool isBoughtNow = mUnderWay.erase(purchase.productId) > 0;
    if (!hasPayload(purchase)) return platformServices()->store.finish(purchase.id);
    mHasArrived[purchase.id] = false;
    SettingSaveData::SetReceipt("");
    const Unsent one{.purchase = purchase, .isLost = !isBoughtNow};
    if (!_isWaitResponse && isForThisTown(purchase)) return ConfirmPendingPurchaseAfterDelay(one);
    productList.push_back(one);
    fail();
}

// Perhaps in place of one that she has just wanted to buy. If it still waits, she gets it now.
void StoreIAPManager::OnDeliveredAgain(const StorePurchase& purchase) {
    if (mHasArrived[purchase.id]) {
        platformServices()->store.finish(purchase.id);
    } else {
        const auto waiting = std::ranges::find_if(
            productList, [&](const Unsent& one) { return one.purchase.id == purchase.id; });
        if (waiting == productList.end()) return;  // it is on its way to the server
        if (mUnderWay.contains(purchase.productId) && !_isWaitResponse && isForThisTown(purchase)) {
            waiting->refusals = 0;  // or the next would have the store asked again, and so on
            waiting->isLost = false;
            return send(waiting);
        }
    }
    if (mUnderWay.erase(purchase.productId) > 0) fail();
}

void StoreIAPManager::fail() const {
    if (auto action = failCallback) action();  // it may begin another purchase
}

// --- the server ---

int StoreIAPManager::refusalsNow(const Unsent& one) {
    return one.login == lastLogin() ? one.refusals : 0;
}

std::deque<StoreIAPManager::Unsent>::iterator StoreIAPManager::waitingFor(
    const std::string& productId) {
    return std::ranges::find_if(productList, [&](const Unsent& one) {
        return one.purchase.productId == productId && isForThisTown(one.purchase) &&
               (refusalsNow(one) < 2 || isLimited(productId));
    });
}

// One that was refused would only be refused again, and she be told of it each time. What she has
// just paid for goes first.
std::deque<StoreIAPManager::Unsent>::iterator StoreIAPManager::next() {
    auto isDue = [](const Unsent& one) {
        return isForThisTown(one.purchase) && refusalsNow(one) == 0;
    };
    const auto latest = std::ranges::find_if(
        productList, [&](const Unsent& one) { return isDue(one) && !one.isLost; });
    return latest != productList.end() ? latest : std::ranges::find_if(productList, isDue);
}

void StoreIAPManager::send(std::deque<Unsent>::iterator waiting) {
    Unsent one = std::move(*waiting);
    productList.erase(waiting);
    ConfirmPendingPurchaseAfterDelay(std::move(one));
}

void StoreIAPManager::ConfirmPendingPurchaseAfterDelay(Unsent one) {
    _isWaitResponse = true;
    mUnderWay.insert(one.purchase.productId);
    PurchaseReceipt::add(one.purchase.receipt);
    start(mSending, SendCallPurchaseProduct(std::move(one)));
}

Routine<> StoreIAPManager::SendCallPurchaseProduct(Unsent one) {
    std::optional<InputLock> lock;  // until the next receipt has taken its own
    Reply reply;
    if (one.isLost) {  // she knows, and only who wants to buy it is told so again
        RpcArguments receipt{one.purchase.receipt};
        // Of a refusal she has to hear, and then of how her next try ends.
        receipt.isWatched = [isTold = false]() mutable { return isTold = isTold || wasRefused(); };
        reply = co_await lockedForAMoment(NetworkManager::Instance().RequestRPC_Unasked(
            NetworkManager::callPurchaseProduct.name, std::move(receipt)));
        lock.emplace();
    } else {
        lock.emplace();
        reply = co_await NetworkManager::callPurchaseProduct(one.purchase.receipt);
    }
    mUnderWay.erase(one.purchase.productId);
    if (!reply) co_return OnReceiveError(std::move(one));
    OnSubmitReceiptComplete(one.purchase);
    AfterOnSubmitReceiptComplete();
}

void StoreIAPManager::OnSubmitReceiptComplete(const StorePurchase& purchase) {
    mHasArrived[purchase.id] = true;
    platformServices()->store.finish(purchase.id);
    SendRevenueEvent_ByStoreSpecifigID(purchase.productId);
    if (successCallback.isOrphaned()) {  // no shop is left to tell her
        unlockVipLevelUp();
        ScreenManager::Instance().AddDialogForceStock(
            ScreenName::DialogMultipurpose, DialogMultipurposeParam("DIALOG_PURCHASE_COMPLETE"));
    }
    try {
        OwnedAction{successCallback}();
    } catch (...) {  // a screen's failure must not hold back the receipts behind this one
        logCaught("the end of a purchase");
    }
    publish(LatePurchaseEvent{purchase.productId});
    PurchaseReceipt::remove(purchase.receipt);
}

void StoreIAPManager::AfterOnSubmitReceiptComplete() {
    _isWaitResponse = false;
    if (auto waiting = next(); waiting != productList.end()) send(waiting);
}

void StoreIAPManager::OnReceiveError(Unsent one) {
    _isWaitResponse = false;
    const bool isRefused = wasRefused();
    if (isRefused) one = {std::move(one.purchase), refusalsNow(one) + 1, lastLogin()};
    one.isLost = true;
    const std::string productId = one.purchase.productId;
    // Only who has asked for it anew has one sent that was refused before.
    const bool isWantedAnew = isRefused && one.refusals > 1 && !isLimited(productId);
    productList.push_back(std::move(one));
    if (SceneManager::Instance().CheckLoading()) return fail();  // on her way to the title
    if (isWantedAnew && successCallback.owner) return sendOrBuy(productId);
    fail();
    const auto waiting = next();
    const bool isNew = waiting != productList.end() && !waiting->isLost;
    const bool goesOn = std::exchange(mIsVisitedMeanwhile, false) || isRefused || isNew;
    if (goesOn && !_isWaitResponse) AfterOnSubmitReceiptComplete();
}

}  // namespace game
