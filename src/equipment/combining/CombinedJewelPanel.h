#pragma once

#include "common/icons/CityIconCellBase.h"
#include "equipment/slots/EquipStatusCell.h"

namespace game {

namespace data {
struct SD_Item;
}

// A jewel with what it raises, and how many are in stock. Layouts place it with
// use="CombinedJewel".
struct CombinedJewelPanel {
    // Gives its master row; null, and nothing is shown, if it has none.
    const data::SD_Item* show(int32_t id);

    CityIconCellBase* mIcon;
    Label* mTextJewelName;
    EquipStatusCells mEquipStatusList;
    WIDGETS(mIcon, mTextJewelName, mEquipStatusList)
};

}  // namespace game
