#pragma once

#include "common/icons/ArgumentDialogBuildingDetailParam.h"

namespace game {

// For which slot the dialog "DialogSelectBuilding" chooses a building.
struct ArgumentDialogSelectBuildingParam {
    int32_t slotId = 0;
    std::string agentId;
    OnWearChanged onChangeEquip;  // after a change, before the dialog closes
    // What stands there now; its `buildingId` is empty for nothing. Without it, the slot is read.
    std::optional<ArgumentDialogBuildingDetailParam> CurrentEquipParam;
};

}  // namespace game
