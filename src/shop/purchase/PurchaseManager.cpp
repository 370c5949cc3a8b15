/*
 * Stands between the shops and the platform's store. It hands over the product ids of the master
 * data, keeps the ids that the store offers in return and passes purchases on. IsValidProductId
 * answers from that set, so it says no to everything until the start has completed.
 */
#include "shop/purchase/PurchaseManager.h"

#include "engine/core/Log.h"
#include "pool/core/PoolCore.h"
#include "records/master/MasterData.h"

namespace game {

void PurchaseManager::Initialize(OwnedAction restoreSuccessCallback) {
    logInfo("PurchaseManager:Initialize");
    std::vector<std::string> ids;
    for (const auto& row : poolOf<PoolCore>().getSDPoolAll().shop_product) {
        // A row without a store id can't be asked for there.
        if (!row.shop_google_id.empty()) ids.push_back(row.shop_google_id);
    }
    mStoreIapManager->Initialize([this] { OnInitializeCmpleted(); }, std::move(ids),
                                 std::move(restoreSuccessCallback));
}

void PurchaseManager::OnInitializeCmpleted() {
    logInfo("PurchaseManager:OnInitializeCmpleted");
    // The store manager has already dropped unavailable products from its list, so their ids don't
    // get in here.
    ProductIdList.clear();
    for (const StoreProduct& product : mStoreIapManager->ProductList())
        ProductIdList.insert(product.id);
}

bool PurchaseManager::Purchase(const std::string& productId, OwnedAction success,
                               std::function<void()> fail) {
    logInfo("PurchaseManager:Purchase");
    return mStoreIapManager->Purchase(productId, std::move(success), std::move(fail));
}

void PurchaseManager::RestorePurchases() {
    logInfo("PurchaseManager:RestorePurchases");
    mStoreIapManager->RestorePurchases();
}

}  // namespace game
