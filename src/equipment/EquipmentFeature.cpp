#include "equipment/EquipmentFeature.h"

#include "equipment/slots/EquipBuildingCell.h"
#include "shell/Feature.h"

namespace game {

void installEquipment(const Feature& feature) {
    feature.layouts.registerWidget<EquipBuildingCell>("EquipBuildingCell");
}

}  // namespace game
