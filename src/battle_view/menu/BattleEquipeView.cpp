/*
 * Fills the row of building icons with what the agent at index 0 has equipped.
 */
#include "battle_view/menu/BattleEquipeView.h"

#include "pool/characters/FormationQueries.h"

namespace game {

void BattleEquipeView::SetEquipeHenseiDataForBattle() {
    const auto& warehouse = poolOf<WarehouseQueries>();
    const auto slots =
        warehouse.getSlotEquipedBuildingDataList(poolOf<FormationQueries>().GetVessamorAgentId(0));
    // The slots mustn't outnumber EquipeBuildingList, whose size is EQUIP_SLOT_MAX_NUM.
    for (size_t i = 0; i < slots.size(); ++i) {
        auto building = warehouse.getEquipBuildingData(slots[i].buildingId);
        // An empty landmark slot has no picture to replace.
        if (building && i == WarehouseQueries::LANDMARK_EQUIP_SLOT_ID)
            building->graId = "14_0000_0001";
        EquipeBuildingList[i]->SetBuildingData(building, "", 0);
    }
}

}  // namespace game
