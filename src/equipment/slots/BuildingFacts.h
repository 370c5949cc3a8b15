#pragma once

#include "common/icons/CityIconCellBase.h"
#include "equipment/slots/EquipStatusCell.h"
#include "pool/equipment/WarehouseQueries.h"

namespace game {

// What is said of a building wherever one is offered: icon, name, rank, power, kind, best values.
struct BuildingFacts {
    void show(const data_EquipBuildingData& building,
              int iconPattern = CityIconCellBase::ICONDISPLAYPATTERN_COUNT);

    CityIconCellBase* mItemIcon;
    Label *mTextName, *mTextEquipAvailableLevel, *mTextTotalPower, *mTextEquipCondition;
    EquipStatusCells mEquipStatusList;
    WIDGETS(mItemIcon, mTextName, mTextEquipAvailableLevel, mTextTotalPower, mTextEquipCondition,
            mEquipStatusList)
};

}  // namespace game
