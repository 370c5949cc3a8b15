#include "battle_view/menu/BattleEquipeView.h"

#include "pool/DataPoolManager.h"

namespace game {

void BattleEquipeView::SetEquipeHenseiDataForBattle() {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    const auto slots = pool.getSlotEquipedBuildingDataList(pool.GetVessamorAgentId(0));
    for (size_t i = 0; i < slots.size(); ++i) {
        std::optional<data_EquipBuildingData> building;
        if (slots[i].buildingId != "-1") building = pool.getEquipBuildingData(slots[i].buildingId);
        if (building && i == WarehouseQueries::LANDMARK_EQUIP_SLOT_ID)
            building->graId = "14_0000_0001";
        EquipeBuildingList[i]->SetBuildingData(building, "", 0);
    }
}

}  // namespace game
