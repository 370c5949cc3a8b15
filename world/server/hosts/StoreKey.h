#pragma once

#include <optional>
#include <string>

namespace world {

// What the store signs its receipts with. It lies in the game server's folder, so that a client in
// another process can pay, too:
//     services.store.sign = StoreKey(serverFolder);
class StoreKey {
public:
    explicit StoreKey(const std::string& folder);  // made if there is none

    std::string operator()(const std::string& purchase) const;  // its signature

    struct Purchase {
        std::string id, productId;
    };
    std::optional<Purchase> read(const std::string& receipt) const;  // nothing: not the store's

private:
    std::string mKey;
};

}  // namespace world
