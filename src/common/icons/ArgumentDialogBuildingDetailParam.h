#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "pool/characters/CharacterQueries.h"

namespace game {

// What the dialog "DialogBuildingDetail" shows: an equipment that somebody owns, or one of the
// master data.
struct ArgumentDialogBuildingDetailParam {
    std::string buildingId;  // the owned one; empty for one of the master data
    std::string agentId;     // who wears it, and where
    int32_t slotId = 0;
    std::function<void(const data_VessamorStatus& before)> onChangeEquip;
    bool isNoHaveDetail = false;  // show the master data's `noHaveItemId`
    int32_t noHaveItemId = 0;
};

}  // namespace game
