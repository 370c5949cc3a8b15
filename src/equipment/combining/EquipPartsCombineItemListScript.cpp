/*
 * Fills the same kind of list in two ways: with the parts in stock, where picking one opens the
 * confirmation for a single combine, or with the outcome of given combines, shown as buildings.
 */
#include "equipment/combining/EquipPartsCombineItemListScript.h"

#include "equipment/combining/CombineRows.h"
#include "equipment/warehouse/StockDialog.h"
#include "pool/equipment/WarehouseQueries.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterItems.h"
#include "shell/screens/ScreenName.h"

namespace game {

// The division drops the remainder: 25 parts held with a piece_num of 10 give 2. An unknown part
// or a piece_num of 0 gives 0 and never reaches the division.
int32_t possibleCombines(int32_t partId) {
    const auto& pool = poolOf<PlayerQueries>();
    const data::SD_Item* part = pool.getSDItemData(partId);
    return part && part->piece_num > 0 ? pool.getItemHaveNum(partId) / part->piece_num : 0;
}

void EquipPartsCombineItemListScript::DataListUpdate() {
    show(combineRows(
        poolOf<WarehouseQueries>().getSoukoSetPartsAll(),
        [](int32_t id, int32_t) { return possibleCombines(id) > 0; },
        [](int32_t id, int32_t count) {
            openOnce(ScreenName::DialogEquipPartsCombineConfirm,
                     ArgumentDialogEquipPartsCombineConfirmParam{EquipPartsQuantityType::Simple,
                                                                 {{id, count}}});
        }));
}

void EquipPartsCombineItemListScript::DataListUpdate(std::vector<EquipPartsCombineNum> counts) {
    // The vector came by value, so sorting it leaves the caller's order as it was.
    std::ranges::stable_sort(counts, {}, &EquipPartsCombineNum::ItemId);
    std::vector<StockCellData> rows;
    for (auto [id, combines] : counts) {
        if (combines < 1) continue;
        const data::SD_Item* part = poolOf<PlayerQueries>().getSDItemData(id);
        // The row shows the building if piece_of leads to one, otherwise the part itself. The null
        // check has to come first, since piece_of is read from the record.
        bool makesBuilding = part && poolOf<WarehouseQueries>().getSDEquipData(part->piece_of);
        rows.push_back({makesBuilding ? part->piece_of : id, combines,
                        CityIconCellBase::ICONDISPLAYPATTERN_PARTSCONFIRM});
    }
    show(std::move(rows));
}

}  // namespace game
