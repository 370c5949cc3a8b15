/*
 * Fills a cell of a stock grid from its row.
 */
#include "equipment/warehouse/StockGrid.h"

namespace game {

void StockCell::UpdateContent(const StockCellData& row) {
    data = row;
    itemIcon->SetCountVisible(row.isCounted);
    itemIcon->UpdateContent(std::to_string(row.itemId), row.count, row.pattern);
    itemIcon->SetLongTapAction([this] { OnTapAction(); });
    mAttentionMarker->setActive(row.mark == StockCellData::Mark::CanCombine);
    mShortageObject->setActive(row.mark == StockCellData::Mark::NotEnough);
}

void StockCell::OnTapAction() const {
    // A copy is called, because refilling the cell overwrites data.onTap, which would destroy the
    // function while it runs.
    if (auto action = data.onTap) action();  // it may fill this cell anew
}

}  // namespace game
