#pragma once

#include "common/icons/EarnedItems.h"
#include "pool/battles/StageQueries.h"

namespace game {

using LeftedResultGetItemCellData = EarnedItemCellData;
using LeftedResultGetItemCell = EarnedItemCell;

// Everything that the lives without the player have earned, of whatever kind.
class LeftedResultGetItemList : public EarnedItemList {
public:
    void DataListUpdate() { show(poolOf<StageQueries>().getLeftedResultGetItemAll()); }

protected:
    void show(const std::vector<data::info_pass_item>& items) {
        EarnedItemList::DataListUpdate(items);
        Img_nothingBG->setActive(cellData.empty());
    }

private:
    Object* Img_nothingBG;
    WIDGETS(Img_nothingBG)
};

}  // namespace game
