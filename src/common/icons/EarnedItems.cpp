/*
 * Turns the records of earned items into the cells of a list. DataListUpdate makes one cell's data
 * per record through of(), which looks up the pictures by item id; UpdateContent then fills a cell
 * from it.
 */
#include "common/icons/EarnedItems.h"

#include "pool/player/PlayerQueries.h"

namespace game {

EarnedItemCellData EarnedItemCellData::of(const data::info_pass_item& item, int32_t ID) {
    ITEMICONDATA icon = poolOf<PlayerQueries>().getItemIconDataByItemID(item.item_id);
    // Filled by position, so this must keep the order in which the fields are declared.
    return {icon.rarity_path, icon.icon_path, item.num, item.item_id, ID, item.is_change_coin};
}

void EarnedItemCell::UpdateContent(const EarnedItemCellData& itemData) {
    data = itemData;
    bool isSold = data.is_change_coin != 0;
    itemIcon->SetCountVisible(!isSold);  // the number of a sold one is its price
    itemIcon->UpdateContent(data.item_id, data.Count, CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    objAutoSelled->setActive(isSold);
}

void EarnedItemList::DataListUpdate(const std::vector<data::info_pass_item>& items) {
    std::vector<EarnedItemCellData> datas;
    // The size before each push is the item's place: 0, 1, 2.
    for (const data::info_pass_item& item : items)
        datas.push_back(EarnedItemCellData::of(item, static_cast<int32_t>(datas.size())));
    SetUpScroll(std::move(datas));
}

}  // namespace game
