/*
 * Turns the items that a boss has left into cell data for the scrolling list, and fills a cell
 * from such data.
 */
#include "battle_view/results/BossResultGetItemList.h"

#include "pool/DataPoolManager.h"

namespace game {

void BossResultGetItemCell::UpdateContent(const BossResultGetItemCellData& itemData) {
    data = itemData;
    itemIcon->UpdateContent(data.item_id, data.Count, CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    objAutoSelled->setActive(data.isChangeCoin != 0);
}

void BossResultGetItemList::DataListUpdate(const std::vector<data::info_pass_item>& items) {
    std::vector<BossResultGetItemCellData> datas;
    for (const data::info_pass_item& item : items) {
        ITEMICONDATA icon = DataPoolManager::GetInstance().getItemIconDataByItemID(item.item_id);
        // The size is read before the new entry is in, so the cells are numbered from 0.
        datas.push_back({icon.rarity_path, icon.icon_path, item.num, item.item_id,
                         static_cast<int32_t>(datas.size()), item.is_change_coin});
    }
    SetUpScroll(std::move(datas));
}

}  // namespace game
