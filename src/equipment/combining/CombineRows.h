#pragma once

#include "equipment/warehouse/StockGrid.h"
#include "pool/equipment/WarehouseQueries.h"

namespace game {

// Parts or jewels to choose from: first those that can be combined, which answer a tap, then by id.
std::vector<StockCellData> combineRows(const WarehouseQueries::Items& items,
                                       bool (*canCombine)(int32_t id, int32_t count),
                                       const std::function<void(int32_t id, int32_t count)>& onTap);

}  // namespace game
