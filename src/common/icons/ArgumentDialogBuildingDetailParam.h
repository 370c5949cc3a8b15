#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>

#include "pool/characters/CharacterQueries.h"

namespace game {

// Told that a girl's buildings or jewels have changed, with her status from before, if she had one.
using OnWearChanged = std::function<void(const std::optional<data_VessamorStatus>& before)>;

// What the dialog "DialogBuildingDetail" shows: an equipment that somebody owns, or one of the
// master data.
struct ArgumentDialogBuildingDetailParam {
    std::string buildingId;  // the owned one; empty for one of the master data
    std::string agentId;     // who wears it, and where
    int32_t slotId = 0;
    OnWearChanged onChangeEquip;
    bool isNoHaveDetail = false;  // show the master data's `noHaveItemId`
    int32_t noHaveItemId = 0;
};

}  // namespace game
