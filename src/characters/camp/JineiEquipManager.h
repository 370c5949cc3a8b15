#pragma once

#include <array>

#include "common/icons/ArgumentDialogBuildingDetailParam.h"
#include "common/icons/EquipBuildingCell.h"
#include "equipment/slots/EquipBuildingSlotButton.h"
#include "pool/equipment/WarehouseQueries.h"

namespace game {

// A girl's nine buildings, which stand as a small town round her landmark.
class JineiEquipManager : public Component {
public:
    OnWearChanged onChanged;  // the page fills itself anew, and this with it

    void Initialize();
    void SetAgentId(std::string agentId) { mAgentId = std::move(agentId); }  // "-1": nobody
    void Reload();
    void ChangeMode(JINEI_MODE mode);
    void OpenDialog(const EquipBuildingSlotButton& slotButton);
    void OnChangeEquipBuilding(const std::optional<data_VessamorStatus>& before);

private:
    std::string mAgentId = "-1";
    Bag mButtonDisposable;

    std::array<EquipBuildingSlotButton*, WarehouseQueries::EQUIP_SLOT_MAX_NUM> mEquipButtonList;
    std::array<EquipBuildingCell*, WarehouseQueries::EQUIP_SLOT_MAX_NUM> mEquipBuildingList;
    WIDGETS(mEquipButtonList, mEquipBuildingList)
};

}  // namespace game
