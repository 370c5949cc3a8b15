#pragma once

#include <span>

#include "base/Game.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "pool/characters/StatusBonuses.h"

namespace game {

// By how much a building or a jewel raises one value; hidden if it doesn't. Layouts place all eight
// with use="layouts/EquipStatusList.xml", as mEquipStatusList0 and on.
class EquipStatusCell : public Component {
public:
    void SetData(int64_t value);

private:
    Label* mTextStatusValue;
    WIDGETS(mTextStatusValue)
};

using EquipStatusCells = std::array<EquipStatusCell*, 8>;

void showAllBonuses(const StatusBonuses& bonuses, const EquipStatusCells& cells);
// Of those above 0, only the two largest show; the earlier of equal ones.
void UpdateStatusList(const StatusBonuses& bonuses, std::span<EquipStatusCell* const> cells);

}  // namespace game
