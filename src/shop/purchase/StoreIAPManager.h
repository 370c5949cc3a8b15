#pragma once

#include <deque>
#include <functional>
#include <map>
#include <set>
#include <string>
#include <vector>

#include "engine/platform/services/Store.h"
#include "shop/purchase/OwnedAction.h"

namespace game {

// Listens to the platform's store and takes each receipt to the game server. A purchase is finished
// at the store only when the server has accepted it; until then the store keeps it over restarts,
// and the server knows by its id whether it has had it before.
class StoreIAPManager : public Component {
public:
    // Once the store has started, this sends the purchases that still wait.
    void Initialize(std::function<void()> onCompleted, std::vector<std::string> productids,
                    OwnedAction restoreSuccessCallback);
    bool IsInitialized() const { return mStore; }
    // A product that is paid for and still waits is sent again rather than charged again. Only what
    // can be had without a limit is sold anew once the server has refused it twice since the login.
    // One that is under way isn't sold.
    bool Purchase(const std::string& productId, OwnedAction success, std::function<void()> fail);
    // Whether Purchase() would only send what still waits.
    bool isPaidFor(const std::string& productId) {
        return waitingFor(productId) != productList.end();
    }
    void RestorePurchases() {}  // all products are used up when they arrive
    bool IsWaitResponse() const { return _isWaitResponse; }  // for the answer to a receipt
    const std::vector<StoreProduct>& ProductList() const { return mProductList; }

private:
    // Paid for, and not accepted by the server.
    struct Unsent {
        StorePurchase purchase;
        int refusals = 0;     // by the server, since that login
        int64_t login = 0;    // its time
        bool isLost = false;  // it was sent in vain, and she knows, perhaps from an earlier run
    };

    Routine<> connect(Store& store, std::vector<std::string> productids);
    void OnInitialized(Store& store, std::vector<StoreProduct> products);
    void OnInitializeFailed() { mListening.clear(); }
    void ProcessPurchase(const StorePurchase& purchase);
    void OnDeliveredAgain(const StorePurchase& purchase);
    void OnPurchaseFailed(const std::string& productId, Outcome outcome);

    void sendOrBuy(const std::string& productId);
    void fail() const;

    static int refusalsNow(const Unsent& one);
    std::deque<Unsent>::iterator waitingFor(const std::string& productId);
    std::deque<Unsent>::iterator next();
    void send(std::deque<Unsent>::iterator waiting);
    void ConfirmPendingPurchaseAfterDelay(Unsent one);
    Routine<> SendCallPurchaseProduct(Unsent one);
    void OnSubmitReceiptComplete(const StorePurchase& purchase);
    void AfterOnSubmitReceiptComplete();
    void OnReceiveError(Unsent one);

    Store* mStore = nullptr;                 // once it has started
    std::vector<StoreProduct> mProductList;  // what it has on sale
    std::function<void()> mOnInitializeCmpleted;
    bool _isWaitResponse = false;
    bool mIsVisitedMeanwhile = false;  // a shop, since the receipt on its way was sent
    std::deque<Unsent> productList;    // waits for its turn, for a login, or for her other town
    // Products that the store is selling or whose receipt is being sent. It isn't kept: should the
    // store never answer, a new start sells them again.
    std::set<std::string> mUnderWay;
    std::map<std::string, bool> mHasArrived;  // each purchase that this run has had, by its id
    OwnedAction successCallback;
    std::function<void()> failCallback;
    Bag mConnecting, mListening, mSending;
};

}  // namespace game
