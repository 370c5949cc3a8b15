#pragma once

#include <vector>

#include "common/icons/EarnedItems.h"

namespace game {

using BossResultGetItemCellData = EarnedItemCellData;
using BossResultGetItemCell = EarnedItemCell;

// What a beaten boss has left.
class BossResultGetItemList : public EarnedItemList {
public:
    const std::vector<BossResultGetItemCellData>& GetDatas() const { return cellData; }
    void ActiveOffChildObject() { SetUpScroll({}); }
};

}  // namespace game
