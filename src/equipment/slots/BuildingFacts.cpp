/*
 * Fills the widgets that describe one building, joining the building's own values with the
 * category from the master data. It can be called again for another building, as it sets each text
 * anew.
 */
#include "equipment/slots/BuildingFacts.h"

#include "records/master/MasterItems.h"
#include "shell/text/TextManager.h"

namespace game {

void BuildingFacts::show(const data_EquipBuildingData& building, int iconPattern) {
    // There may be no master entry for the id; the category then stays empty and its label stands
    // alone.
    const auto* master = poolOf<WarehouseQueries>().getSDEquipData(building.dataId);
    const TextManager& texts = TextManager::instance();
    std::string category = master ? texts.getEquipCategoryNameText(master->compare_category,
                                                                   master->compare_sp_category)
                                  : "";
    mTextName->setText(building.buildingName);
    // The second argument serves as the label when the text is missing.
    mTextEquipAvailableLevel->setText(texts.getOr("AVAILABLE_EQUIP_LEVEL", "Rank:") +
                                      std::to_string(building.level));
    mTextTotalPower->setText(texts.getOr("EQUIP_TOTALPOWER", "Power:") +
                             TextManager::longToStringComma(building.totalPower));
    mTextEquipCondition->setText(texts.getOr("EQUIP_CATEGORY", "Category:") + category);
    UpdateStatusList(building.listUpStatus, mEquipStatusList);
    // The icon stands for a single building, so the 1 passed below isn't displayed.
    mItemIcon->SetCountVisible(false);
    mItemIcon->UpdateContent(std::to_string(building.dataId), 1, iconPattern);
}

}  // namespace game
