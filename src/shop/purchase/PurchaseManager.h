#pragma once

#include <set>
#include <string>

#include "base/SingletonComponent.h"
#include "pool/core/Neighbours.h"
#include "shop/purchase/StoreIAPManager.h"

namespace game {

// What screens and the pool know of the platform's store. A shop starts it at every showing:
//     PurchaseManager::Instance().Initialize({this, [this] { OnCompletedBuyItem(); }});
// and sells by way of Buying.h.
class PurchaseManager : public SingletonComponent<PurchaseManager>, public StoreOffer {
public:
    StoreIAPManager* mStoreIapManager = nullptr;
    std::set<std::string> ProductIdList;  // what can be bought there; empty until it has started

    // The action runs for each purchase that was paid for earlier and arrives only now.
    void Initialize(OwnedAction restoreSuccessCallback);
    bool IsInitialized() const { return mStoreIapManager->IsInitialized(); }
    bool IsValidProductId(const std::string& id) const override {
        return ProductIdList.contains(id);
    }
    // `success` runs once the goods are in the pool. False if it is under way already: then neither
    // action will run.
    bool Purchase(const std::string& productId, OwnedAction success,
                  std::function<void()> fail = {});
    bool isPaidFor(const std::string& id) const { return mStoreIapManager->isPaidFor(id); }
    void RestorePurchases();
    bool IsWaitResponse() const { return mStoreIapManager->IsWaitResponse(); }

private:
    void OnInitializeCmpleted();
};

}  // namespace game
