#pragma once

#include <set>
#include <string>

#include "shell/SingletonComponent.h"

namespace game {

// Buys from the platform's store. For now the store is never asked, and so offers nothing.
class PurchaseManager : public SingletonComponent<PurchaseManager> {
public:
    std::set<std::string> ProductIdList;  // what can be bought there
    bool IsValidProductId(const std::string& id) const { return ProductIdList.contains(id); }
};

}  // namespace game
