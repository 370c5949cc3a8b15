/*
 * Turns the pool's stock into rows for the four lists of the warehouse. Each update builds its
 * rows anew and hands them to SoukoList::show, which drops them if the list already holds the
 * same.
 */
#include "equipment/warehouse/SoukoLists.h"

#include <algorithm>

#include "pool/core/Values.h"
#include "pool/equipment/WarehouseQueries.h"
#include "records/replies/ItemRecords.h"

namespace game {

namespace {

std::vector<StockCellData> rowsOf(const WarehouseQueries::Items& items,
                                  int pattern = CityIconCellBase::ICONDISPLAYPATTERN_COUNT) {
    std::vector<StockCellData> rows;
    for (const auto& item : items) rows.push_back({toNumber(item->item_id), item->num, pattern});
    return rows;
}

}  // namespace

void SoukoList::show(std::vector<StockCellData> rows) {
    // Id and count are enough, as within one of these lists the other fields are the same in every
    // row.
    auto isSame = [](const StockCellData& row, const StockCellData& other) {
        return row.itemId == other.itemId && row.count == other.count;
    };
    // Empty rows go through even if the list was empty before, or its picture for nothing wouldn't
    // be set on the first fill.
    if (rows.empty() || !std::ranges::equal(rows, cellData, isSame))
        StockList::show(std::move(rows));
}

void SoukoEquipListScript::DataListUpdate() {
    std::vector<StockCellData> rows;
    for (const auto& equip : poolOf<WarehouseQueries>().getSoukoEquipAll()) {
        rows.push_back({.itemId = equip->data_id, .count = 1, .isCounted = false});
    }
    show(std::move(rows));
}

void SoukoSetPartsListScript::DataListUpdate() {
    show(rowsOf(poolOf<WarehouseQueries>().getSoukoSetPartsAll(),
                CityIconCellBase::ICONDISPLAYPATTERN_WITHMAX));
}

void SoukoJuwelListScript::DataListUpdate() {
    show(rowsOf(poolOf<WarehouseQueries>().getSoukoJewelAll()));
}

void SoukoItemListScript::DataListUpdate() {
    show(rowsOf(poolOf<WarehouseQueries>().getSoukoItemAll()));
}

}  // namespace game
