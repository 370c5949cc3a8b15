#include "equipment/EquipmentFeature.h"

#include "equipment/jewels/JewelSlots.h"
#include "equipment/slots/EquipBuildingCell.h"
#include "equipment/slots/EquipSelectBuildingList.h"
#include "shell/Feature.h"

namespace game {

void installEquipment(const Feature& feature) {
    feature.layouts.registerWidget<EquipBuildingCell>("EquipBuildingCell");
    feature.layouts.registerWidget<EquipStatusCell>("EquipStatusCell");
    feature.layouts.registerWidget<EquipSelectBuildingCell>("EquipSelectBuildingCell");
    registerList<EquipSelectBuildingList, EquipSelectBuildingCell>(feature.layouts,
                                                                   "EquipSelectBuildingList");

    feature.layouts.registerWidget<JewelSlotManager>("JewelSlotManager")
        .attribute("cell", &JewelSlotManager::mJewelSlotPartsTemplate);
}

}  // namespace game
