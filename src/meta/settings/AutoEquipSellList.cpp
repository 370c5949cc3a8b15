/*
 * Turns the setting entries into rows of a scrolling list, and shows each row's state in its cell.
 * A tap only publishes the row's ID.
 */
#include "meta/settings/AutoEquipSellList.h"

namespace game {

void AutoEquipSellListCell::UpdateContent(const AutoEquipSellListCellData& entry) {
    // A cell may be filled repeatedly, so its handler is bound once. It reads ID at the tap and so
    // reports the latest entry.
    if (mTaps.isEmpty()) btn_Select->onClick(mTaps, [this] { OnSelect(); });
    ID = entry.ID;
    text_Name->setText(entry.name);
    text_NameON->setText(entry.name);
    image_ON->setActive(entry.isSelected);
}

void AutoEquipSellList::DataListUpdateAll(
    std::span<const SettingQueries::AutoSellDataDummy> selectedflags) {
    std::vector<AutoEquipSellListCellData> rows;
    for (const auto& entry : selectedflags)
        rows.push_back({entry.name, entry.ID, entry.selected == 1});
    SetUpScroll(std::move(rows));
}

}  // namespace game
