/*
 * Writes bonus values into a row of cells, either all of them or only those that stand out; a cell
 * given 0 hides itself.
 */
#include "equipment/slots/EquipStatusCell.h"

#include <algorithm>

#include "shell/text/TextManager.h"

namespace game {

void EquipStatusCell::SetData(int64_t value) {
    mTextStatusValue->setText(TextManager::longToStringComma(value));
    object().setActive(value != 0);
}

void showAllBonuses(const StatusBonuses& bonuses, const EquipStatusCells& cells) {
    for (size_t i = 0; i < cells.size(); ++i) cells[i]->SetData(bonuses[i].upValue);
}

void UpdateStatusList(const StatusBonuses& bonuses, std::span<EquipStatusCell* const> cells) {
    // A copy is ranked, so the cells keep the order of the bonuses. From 5, 9, -2 and 7 they get
    // 0, 9, -2 and 7.
    StatusBonuses ranked = bonuses;
    std::ranges::stable_sort(ranked, std::greater(), &data_UpStatus::upValue);
    for (size_t i = 0; i < std::min(bonuses.size(), cells.size()); ++i) {
        const data_UpStatus& bonus = bonuses[i];
        bool isShown = bonus.upValue < 0 || bonus == ranked[0] || bonus == ranked[1];
        cells[i]->SetData(isShown ? bonus.upValue : 0);
    }
}

}  // namespace game
