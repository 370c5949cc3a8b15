/*
 * Gives fixed answers without reading the pool: false for the pack, nullopt for the reload.
 */
#include "pool/ShopQueries.h"

#include "pool/DataPoolManager.h"

namespace game {

bool ShopQueries::isBoughtThirtyDaysPack() const { return false; }

std::optional<data::gacha_consume_t> ShopQueries::getDataForReloadProducts() const {
    return std::nullopt;
}

}  // namespace game
