/*
 * Turns stock items into grid rows, marks which can be combined, and sorts them.
 */
#include "equipment/combining/CombineRows.h"

#include "pool/core/Values.h"
#include "records/replies/ItemRecords.h"

namespace game {

std::vector<StockCellData> combineRows(
    const WarehouseQueries::Items& items, bool (*canCombine)(int32_t id, int32_t count),
    const std::function<void(int32_t id, int32_t count)>& onTap) {
    using enum StockCellData::Mark;
    std::vector<StockCellData> rows;
    for (const auto& item : items) {
        // The reference holds only until the next emplace_back, which may move the rows.
        StockCellData& row = rows.emplace_back(StockCellData{
            toNumber(item->item_id), item->num, CityIconCellBase::ICONDISPLAYPATTERN_PARTSSELECT});
        row.mark = canCombine(row.itemId, row.count) ? CanCombine : NotEnough;
        if (row.mark == CanCombine) row.onTap = std::bind_front(onTap, row.itemId, row.count);
    }
    // False sorts before true, so combinable rows lead: ids 5 (no), 9 (yes), 7 (yes) come out as
    // 7, 9, 5.
    std::ranges::stable_sort(rows, {}, [](const StockCellData& row) {
        return std::pair(row.mark != CanCombine, row.itemId);
    });
    return rows;
}

}  // namespace game
