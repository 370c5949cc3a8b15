#include "equipment/warehouse/StockGrid.h"

namespace game {

void StockCell::UpdateContent(const StockCellData& row) {
    data = row;
    itemIcon->SetCountVisible(row.isCounted);
    itemIcon->UpdateContent(std::to_string(row.itemId), row.count, row.pattern);
    itemIcon->SetLongTapAction(row.onTap);
    mAttentionMarker->setActive(row.mark == StockCellData::Mark::CanCombine);
    mShortageObject->setActive(row.mark == StockCellData::Mark::NotEnough);
}

}  // namespace game
