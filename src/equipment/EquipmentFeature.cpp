/*
 * Makes the equipment widgets and screens known to the layouts, after the warehouse has installed
 * its own. The quoted names are separate from the C++ ones, so renaming a class or member here
 * leaves the layout names as they were.
 */
#include "equipment/EquipmentFeature.h"

#include "equipment/Screens.h"
#include "equipment/slots/EquipBuildingSlotButton.h"
#include "equipment/slots/EquipSelectBuildingList.h"
#include "equipment/warehouse/Warehouse.h"
#include "shell/Feature.h"

namespace game {

void installEquipment(const Feature& feature) {
    installWarehouse(feature);

    feature.layouts.registerWidget<EquipBuildingSlotButton>("EquipBuildingSlotButton")
        .attribute("slot", &EquipBuildingSlotButton::mEquipSlotId);
    feature.layouts.registerWidget<EquipStatusCell>("EquipStatusCell");
    feature.layouts.registerWidget<EquipSelectBuildingCell>("EquipSelectBuildingCell");
    // A list is registered together with the type of its cells, and the cell type also has an
    // entry of its own just before.
    registerList<EquipSelectBuildingList, EquipSelectBuildingCell>(feature.layouts,
                                                                   "EquipSelectBuildingList");

    feature.layouts.registerWidget<JewelSlotManager>("JewelSlotManager")
        .attribute("cell", &JewelSlotManager::mJewelSlotPartsTemplate);
    feature.layouts.registerWidget<EquipJewelCell>("EquipJewelCell");
    registerList<EquipJewelListScript, EquipJewelCell>(feature.layouts, "EquipJewelListScript");
    // The type is given as a word and stored as a filter value: "farm" sets mFilterType to
    // TYPE_FILTER_FARM. A further filter needs its own pair here before a layout can name it.
    feature.layouts.registerWidget<JewelFilterSettingButton>("JewelFilterSettingButton")
        .attribute("offColor", &JewelFilterSettingButton::mOffTextColor)
        .attribute("onColor", &JewelFilterSettingButton::mOnTextColor)
        .choice("type", &JewelFilterSettingButton::mFilterType,
                {{"farm", TYPE_FILTER_FARM},
                 {"indu", TYPE_FILTER_INDU},
                 {"comm", TYPE_FILTER_COMM},
                 {"gdp", TYPE_FILTER_GDP},
                 {"sat", TYPE_FILTER_SAT},
                 {"men", TYPE_FILTER_MEN},
                 {"off", TYPE_FILTER_OFF},
                 {"def", TYPE_FILTER_DEF}});
    SCREEN(DialogEquipJewelSelect);
    SCREEN(DialogJewelFilterSetting);
}

}  // namespace game
