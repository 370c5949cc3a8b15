#pragma once

#include "equipment/combining/EquipPartsCombineItemListScript.h"
#include "equipment/slots/BuildingFacts.h"

namespace game {

namespace data {
struct SD_Item;
}

// The building that one kind of parts makes. Layouts place it with use="CombinedBuilding".
struct CombinedBuildingPanel {
    // Of the first row. Gives the part's master row; null, if it makes no building.
    const data::SD_Item* show(const ArgumentDialogEquipPartsCombineConfirmParam& param,
                              int iconPattern);

    Object* whole;
    BuildingFacts facts;
    Label* mTextEquipPartsCount;
    WIDGETS(whole, facts, mTextEquipPartsCount)
};

}  // namespace game
