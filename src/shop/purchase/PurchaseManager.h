#pragma once

#include <set>
#include <string>

#include "base/SingletonComponent.h"
#include "pool/core/Neighbours.h"

namespace game {

// Buys from the platform's store. For now the store is never asked, and so offers nothing.
class PurchaseManager : public SingletonComponent<PurchaseManager>, public StoreOffer {
public:
    std::set<std::string> ProductIdList;  // what can be bought there
    bool IsValidProductId(const std::string& id) const override {
        return ProductIdList.contains(id);
    }
    bool IsWaitResponse() const { return false; }  // for the server's answer to a receipt
};

}  // namespace game
