#include "equipment/slots/BuildingFacts.h"

#include "pool/DataPoolManager.h"
#include "records/master/MasterItems.h"
#include "shell/text/TextManager.h"

namespace game {

namespace {

std::string captioned(const char* key, const char* orElse, const std::string& value) {
    const TextManager& texts = TextManager::instance();
    return (texts.isGet(key) ? texts.Get(key) : orElse) + value;
}

}  // namespace

void BuildingFacts::show(const data_EquipBuildingData& building, int iconPattern) {
    const auto* master = DataPoolManager::GetInstance().getSDEquipData(building.dataId);
    std::string category = master ? TextManager::instance().getEquipCategoryNameText(
                                        master->compare_category, master->compare_sp_category)
                                  : "";
    mTextName->setText(building.buildingName);
    mTextEquipAvailableLevel->setText(
        captioned("AVAILABLE_EQUIP_LEVEL", "Rank:", std::to_string(building.level)));
    mTextTotalPower->setText(captioned(
        "EQUIP_TOTALPOWER", "Power:", TextManager::longToStringComma(building.totalPower)));
    mTextEquipCondition->setText(captioned("EQUIP_CATEGORY", "Category:", category));
    UpdateStatusList(building.listUpStatus, mEquipStatusList);
    mItemIcon->SetCountVisible(false);
    mItemIcon->UpdateContent(std::to_string(building.dataId), 1, iconPattern);
}

}  // namespace game
