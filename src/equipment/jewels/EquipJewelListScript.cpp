/*
 * Turns the jewels in stock into rows and reports which one is picked. DataListUpdate filters,
 * describes and sorts them by the three public ids, which the owner must set beforehand. A tap
 * goes from the cell to ChangeSelectingJewel, which stores the id and raises the signal that the
 * owner listens to.
 */
#include "equipment/jewels/EquipJewelListScript.h"

#include <algorithm>

#include "pool/core/SortByKey.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterItems.h"
#include "records/replies/ItemRecords.h"
#include "shell/text/TextManager.h"

namespace game {

void EquipJewelCell::onStart() {
    mButtonChange->onClick(life(), [this] { OnClickedChangeButton(); });
}

void EquipJewelCell::UpdateContent(const EquipJewelCellData& data) {
    mListScript = data.mListScript;
    mItemId = data.mItemId;
    mTextName->setText(TextManager::instance().GetConbineText("JEWEL_NAME_AND_LEVEL_V",
                                                              {data.mName, data.mLevel}));
    mItemIcon->SetRarityColor(0);
    mItemIcon->UpdateContent(std::to_string(mItemId), data.mNum,
                             CityIconCellBase::ICONDISPLAYPATTERN_COUNT);
    showAllBonuses(data.mListUpStatus, mEquipStatusList);
}

void EquipJewelCell::OnClickedChangeButton() {
    // A cell that shows a single jewel outside the list has no list script, so a tap on it does
    // nothing.
    if (mListScript) mListScript->ChangeSelectingJewel(mItemId);
}

// The select, equipped and selected marks are worked out from the ids as they are now; a later
// change of these ids doesn't reach rows already made. The list pointer is left null for the
// caller to set.
std::optional<EquipJewelCellData> EquipJewelListScript::describe(int32_t id, int32_t count) const {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    const data::SD_Item* master = pool.getSDItemData(id);
    if (!master) return std::nullopt;
    return Data{.mSelectStatus = id == SelectingJewelId ? Data::SELECTING : Data::UNSELECTED,
                .mItemId = id,
                .mLevel = master->lvl,
                .mSeriese = master->series,
                .mNum = count,
                .mName = master->name,
                .mIsEquiped = id == EquipedJewelId,
                .mIsSelected = id == SelectedJewelId,
                .mListUpStatus = pool.getJewelParamList(id)};
}

void EquipJewelListScript::DataListUpdate(const JewelFilters& filters, bool isSelected) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    // A jewel needs to raise just one of the chosen values, not all of them. The + 1 turns a
    // filter value into its status id: TYPE_FILTER_FARM is 0 and asks for 1, TYPE_FILTER_DEF is 7
    // and asks for 8.
    auto passes = [&](int32_t id) {
        return filters.empty() || id == SelectedJewelId ||
               std::ranges::any_of(filters, [&](JEWEL_FILTER_TYPE filter) {
                   return pool.isCategoryStatusUpJewel(id, filter + 1);
               });
    };
    std::vector<Data> rows;
    for (const auto& stock : pool.getSoukoJewelAll()) {
        int32_t id = toNumber(stock->item_id);
        if (id == EquipedJewelId || stock->num == 0 || !passes(id)) continue;
        auto row = describe(id, stock->num);
        if (row) rows.emplace_back(std::move(*row)).mListScript = this;
    }
    const data::SD_Item* selected = pool.getSDItemData(SelectingJewelId);
    // False sorts before true, so the series of the selecting jewel leads; then come series
    // upwards, levels downwards and ids. With series 3 selected, series 1 level 5, series 3 level
    // 2 and series 3 level 4 end up as 3/4, 3/2, 1/5. Without a selected record the series is 0.
    sortByKey(rows, [series = selected ? selected->series : 0](const Data& row) {
        return std::tuple(row.mSeriese != series, row.mSeriese, -row.mLevel, row.mItemId);
    });

    if (!isSelected) Controller().ResetCurrentScrollPosition(0);
    // Has to be asked before the next line moves the rows away.
    nNothingItemObject->setActive(rows.empty());
    SetUpScroll(std::move(rows));
}

// Looks only among the rows now shown, so a jewel that is filtered out or in the slot gives null.
// The pointer leads into cellData and mustn't be kept across an update of the list.
const StatusBonuses* EquipJewelListScript::GetSelectedJewelStatus() const {
    auto row = std::ranges::find(cellData, SelectingJewelId, &Data::mItemId);
    return row == cellData.end() ? nullptr : &row->mListUpStatus;
}

void EquipJewelListScript::ChangeSelectingJewel(int32_t id) {
    SelectingJewelId = id;
    // The id is stored first, so that a listener already finds it in SelectingJewelId.
    OnChangeSelectJewel.raise(id);
}

}  // namespace game
