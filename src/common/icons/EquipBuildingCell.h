#pragma once

#include <array>
#include <optional>
#include <string>

#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "pool/equipment/WarehouseQueries.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// One of a character's places for a building. Only the picture must be in its layout.
class EquipBuildingCell : public Component {
public:
    // No building: the place is empty. No agent: the character isn't the player's.
    void SetBuildingData(const std::optional<data_EquipBuildingData>& buildingData,
                         const std::string& agentId, int32_t slotId);
    void SetImageAlpha(float alpha) { mImageBuilding->image().color = {1, 1, 1, alpha}; }
    void ChangeMode(auto /*mode*/) {}  // it looks the same in all of the camp's

private:
    void watchForBetter(const std::string& agentId, int32_t slotId);
    void showMainStatus(const StatusBonuses& bonuses);

    Bag mSoukoChangeEventEventdisposable;

    PictureSlot* mImageBuilding;
    std::optional<Object*> mCanBuildObject, mCanBuildBgObject;  // mark an empty place
    std::optional<Object*> mFocusBatchObject;                   // a better one could stand here
    std::optional<Object*> mMainStatusObject;
    std::array<std::optional<Object*>, 3> mIconObjects;  // farming, industry, commerce
    std::optional<Label*> mTextMainStatus;
    WIDGETS(mImageBuilding, mCanBuildObject, mCanBuildBgObject, mFocusBatchObject,
            mMainStatusObject, mIconObjects, mTextMainStatus)
};

}  // namespace game
