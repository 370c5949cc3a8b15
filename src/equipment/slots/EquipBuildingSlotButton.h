#pragma once

#include "characters/camp/Camp.h"
#include "engine/layout/Bind.h"
#include "pool/equipment/WarehouseQueries.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// What is tapped to change the building of one slot.
class EquipBuildingSlotButton : public Component {
public:
    int mEquipSlotId = 0;  // from the layout

    CustomButton& ButtonEquipSlot() const { return *mButtonEquipSlot; }
    int32_t EquipSlotId() const { return mEquipSlotId; }
    void ChangeMode(JINEI_MODE mode) {
        if (mode != MODE_CHARA && mode != MODE_SISETU) return;
        bool isLandmark = mEquipSlotId == WarehouseQueries::LANDMARK_EQUIP_SLOT_ID;
        object().setActive(mode == MODE_SISETU && !isLandmark);
    }

private:
    CustomButton* mButtonEquipSlot;
    WIDGETS(mButtonEquipSlot)
};

}  // namespace game
