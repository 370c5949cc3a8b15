#pragma once

#include "common/icons/ArgumentDialogBuildingDetailParam.h"

namespace game {

// For which slot the dialog "DialogEquipJewelSelect" chooses a jewel.
struct ArgumentDialogEquipJewelSelectParam {
    int32_t slotId = 0;
    std::string agentId;
    OnWearChanged onChangeJewel;  // after a change, before the dialog closes
};

}  // namespace game
