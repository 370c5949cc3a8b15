/*
 * Offers the buildings that can replace the one in a slot, strongest first. UpdateList gathers,
 * sorts and displays them; a tap on a cell's button goes back through the list's
 * OnSelectedBuilding event with the building's id.
 */
#include "equipment/slots/EquipSelectBuildingList.h"

#include <algorithm>

#include "pool/equipment/EquipComparison.h"
#include "pool/equipment/WarehouseQueries.h"

namespace game {
void EquipSelectBuildingCell::onStart() {
    mButtonEquip->onClick(life(), [this] { OnSelectedBuilding(); });
}

void EquipSelectBuildingCell::UpdateContent(const EquipSelectBuildingCellData& data) {
    const data_EquipBuildingData& building = data.mBuildingData;
    mListScript = data.mListscript;
    mBuildingId = building.buildingId;
    mFacts.show(building);
    // Set both ways, so a cell that is filled again doesn't keep the state of its earlier row.
    mButtonEquip->object().setActive(data.mBuildingStatus == Data::CAN_EQUIP);
}

void EquipSelectBuildingCell::OnSelectedBuilding() {
    // The list is tested first, as a cell has none until it is filled.
    if (mListScript) mListScript->OnSelectedBuilding.raise(mBuildingId);
}

void EquipSelectBuildingList::UpdateList(int32_t slotId, const std::string& agentId) {
    Controller().ResetCurrentScrollPosition(0);
    // An empty slot gives null here, and then no candidate is left out.
    auto current = poolOf<WarehouseQueries>().getSlotEquipedBuildingData(agentId, slotId);
    auto candidates = poolOf<EquipComparison>().getAvailableEquipBuildingDataList(agentId, slotId);
    // Sorting pointers spares moving the large records. They point into candidates, which must not
    // grow or shrink until the rows are made.
    std::vector<data_EquipBuildingData*> order;
    for (data_EquipBuildingData& building : candidates) {
        if (!current || building.buildingId != current->buildingId) order.push_back(&building);
    }
    SortEquipBuildingList(order);
    // Rows are large, and there may be thousands: each is made once, in the room of the last ones.
    std::vector<Data> rows = std::exchange(cellData, {});
    // Drops the old rows but keeps their memory for the new ones.
    rows.clear();
    rows.reserve(order.size());
    // Moves the records out, so candidates isn't to be read after this.
    for (auto* building : order) rows.push_back({std::move(*building), Data::CAN_EQUIP, this});
    SetUpScroll(std::move(rows));
}

void EquipSelectBuildingList::SortEquipBuildingList(std::vector<data_EquipBuildingData*>& order) {
    // Puts the greatest power first and leaves equals in the pool's order: 300a, 500, 300b becomes
    // 500, 300a, 300b.
    std::ranges::stable_sort(order, std::greater(), &data_EquipBuildingData::totalPower);
}

}  // namespace game
