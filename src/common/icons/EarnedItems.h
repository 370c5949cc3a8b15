#pragma once

#include <string>
#include <vector>

#include "common/icons/CityIconCellBase.h"
#include "records/replies/BattleRecords.h"
#include "shell/lists/SteeredList.h"

namespace game {

struct EarnedItemCellData {
    static EarnedItemCellData of(const data::info_pass_item& item, int32_t ID);

    std::string TextureNameBG, TextureNameICON;
    int32_t Count = 0;
    std::string item_id;
    int32_t ID = 0;              // its place in a list, or its group
    int32_t is_change_coin = 0;  // it was sold at once
};

// Something that lives have earned, with a mark if it was sold at once. Its layout is "EarnedItem".
class EarnedItemCell : public QmrListViewCell<EarnedItemCellData> {
public:
    void UpdateContent(const EarnedItemCellData& itemData) override;
    const EarnedItemCellData& getCellData() const { return data; }

private:
    CityIconCellBase* itemIcon;
    Object* objAutoSelled;
    WIDGETS(itemIcon, objAutoSelled)

    EarnedItemCellData data;
};

// All that a live, or hours of them, have earned.
class EarnedItemList : public SteeredList<EarnedItemCellData> {
public:
    void DataListUpdate(const std::vector<data::info_pass_item>& items);
};

}  // namespace game
