#pragma once

#include <array>

#include "common/icons/EquipBuildingCell.h"
#include "pool/equipment/WarehouseQueries.h"

namespace game {

// The buildings of the first team's centre, in a row.
class BattleEquipeView : public Component {
public:
    void SetEquipeHenseiDataForBattle();

private:
    std::array<EquipBuildingCell*, WarehouseQueries::EQUIP_SLOT_MAX_NUM> EquipeBuildingList;
    WIDGETS(EquipeBuildingList)
};

}  // namespace game
