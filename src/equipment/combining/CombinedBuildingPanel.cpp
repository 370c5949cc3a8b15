/*
 * Follows a part to the building it makes and shows that building with the parts held against the
 * parts needed.
 */
#include "equipment/combining/CombinedBuildingPanel.h"

#include "pool/equipment/WarehouseQueries.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterItems.h"
#include "shell/text/TextManager.h"

namespace game {

const data::SD_Item* CombinedBuildingPanel::show(
    const ArgumentDialogEquipPartsCombineConfirmParam& param, int iconPattern) {
    // An empty list, an unknown part and a part without a building all give null, and they do so
    // before any widget is changed.
    if (param.ListItemCellData.empty()) return nullptr;
    const EquipPartsCombineItemCellData& row = param.ListItemCellData.front();
    const data::SD_Item* part = poolOf<PlayerQueries>().getSDItemData(row.mID);
    auto building = part ? poolOf<WarehouseQueries>().getEquipBuildingDataByItemID(part->piece_of)
                         : std::nullopt;
    if (!building) return nullptr;
    facts.show(*building, iconPattern);
    mTextEquipPartsCount->setText(
        TextManager::getItemCountWithMaxText(row.mCount, part->piece_num));
    return part;
}

}  // namespace game
