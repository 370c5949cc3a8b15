/*
 * Fills the panel from a jewel's master row, its bonuses and the player's stock.
 */
#include "equipment/combining/CombinedJewelPanel.h"

#include "pool/equipment/JewelQueries.h"
#include "pool/player/PlayerQueries.h"
#include "records/master/MasterItems.h"

namespace game {

const data::SD_Item* CombinedJewelPanel::show(int32_t id) {
    const auto& player = poolOf<PlayerQueries>();
    const data::SD_Item* jewel = player.getSDItemData(id);
    // Checked before any widget is touched, so an unknown id leaves the panel as it was.
    if (!jewel) return nullptr;
    mTextJewelName->setText(jewel->name);
    showAllBonuses(poolOf<JewelQueries>().getJewelParamList(id), mEquipStatusList);
    mIcon->UpdateContent(std::to_string(id), player.getItemHaveNum(id),
                         CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    return jewel;
}

}  // namespace game
