#pragma once

#include "equipment/warehouse/StockGrid.h"

namespace game {

enum class EquipPartsQuantityType { Simple, Bulk };  // one combine, or all that are possible

// A kind of parts, and how many of it were held when it was chosen.
struct EquipPartsCombineItemCellData {
    int32_t mID = 0, mCount = 0;
};

struct EquipPartsCombineNum {
    int32_t ItemId = 0, CombineNum = 0;
};

// Of the confirmation and, unchanged, of the result.
struct ArgumentDialogEquipPartsCombineConfirmParam {
    EquipPartsQuantityType QuantityType = EquipPartsQuantityType::Simple;
    std::vector<EquipPartsCombineItemCellData> ListItemCellData;
};

// How many buildings the player's parts of that kind make.
int32_t possibleCombines(int32_t partId);

class EquipPartsCombineItemListScript : public StockList {
public:
    // The parts in stock, those first that are enough; a tap on these asks to combine them.
    void DataListUpdate();
    // The buildings that these combines make.
    void DataListUpdate(std::vector<EquipPartsCombineNum> counts);
};

}  // namespace game
