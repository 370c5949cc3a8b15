#pragma once

#include <optional>

#include "net/records/ShopRecords.h"
#include "pool/PoolCore.h"

namespace game {

enum class SHOP_CATEGORY { NONE, CHARGE, ONE_ITEM, THIRTYDAYS, TOUSHI, JEWEL, MATERIAL };

// What the shops sell now, and what the player has bought.
class ShopQueries : public virtual PoolCore {
public:
    static constexpr int SHOP_STATE_ID_ITEM = 1, SHOP_STATE_ID_MATERIAL = 2,
                         SHOP_STATE_ID_CHARGE = 3;

    // The pack can't be bought again yet.
    bool isBoughtThirtyDaysPack() const;
    // How new products can be paid for now, if they can.
    std::optional<data::gacha_consume_t> getDataForReloadProducts() const;
};

}  // namespace game
