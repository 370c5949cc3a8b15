/*
 * Lists the buildings that can be chosen as material and marks the chosen ones. The ids come from
 * outside: a long tap only publishes the wish to switch a building, and the mark changes when one
 * of the two update methods is called with new ids.
 */
#include "equipment/molding/OmikujiItemList.h"

#include <unordered_set>

#include "equipment/molding/MoldingEvents.h"
#include "pool/DataPoolManager.h"
#include "records/replies/ItemRecords.h"

namespace game {

namespace {

void markChosen(std::vector<OmikujiItemCellData>& rows, const std::vector<std::string>& ids) {
    // The set holds views of the caller's strings, which spares copying them; it must not outlive
    // this call.
    std::unordered_set<std::string_view> chosen(ids.begin(), ids.end(), ids.size());
    for (OmikujiItemCellData& row : rows) row.choosed = chosen.contains(row.equip_id);
}

}  // namespace

void OmikujiItemCell::UpdateContent(const OmikujiItemCellData& row) {
    data = row;
    imageCheckOn->setActive(row.choosed);
    imageCheckOff->setActive(!row.choosed);
    // The mark depends on the player's level and the list's reference values, and is worked out
    // anew whenever the cell is filled.
    imageUpper->setActive(isUpperItem(row));
    itemIcon->SetCountVisible(false);
    itemIcon->UpdateContent(std::to_string(row.itemdata_id), 0,
                            CityIconCellBase::ICONDISPLAYPATTERN_EQUIPSELECT);
    itemIcon->SetLongTapAction([this] { OnReceiveLongTap(); });
}

bool OmikujiItemCell::isUpperItem(const OmikujiItemCellData& row) {
    const DataPoolManager& pool = DataPoolManager::GetInstance();
    return pool.CheckUpperEquip(pool.getSDEquipData(row.itemdata_id), row.checkUpperParam,
                                pool.getPlayerLevel());
}

void OmikujiItemCell::OnReceiveLongTap() const {
    // Carries the opposite of the mark shown: true for a building not yet chosen, false for one
    // that is.
    publish(OmikujiChooseOnOffEvent{!data.choosed, data.equip_id});
}

void OmikujiItemList::DataListUpdate(const WarehouseQueries::Equips& equips,
                                     const std::vector<std::string>& chooseidlist) {
    std::vector<OmikujiItemCellData> rows;
    rows.reserve(equips.size());
    // Each row points to the list's own upperParam, not to a copy. Values set later therefore
    // apply to the existing rows when they are next drawn.
    for (const auto& equip : equips) rows.push_back({equip->data_id, equip->equip_id, &upperParam});
    markChosen(rows, chooseidlist);
    SetNothingBG(rows.empty());
    SetUpScroll(std::move(rows));
}

// Changes the marks in the rows at hand and redraws them. Buildings that were added or removed
// need DataListUpdate.
void OmikujiItemList::ListDataOnlyUpdate(const std::vector<std::string>& chooseidlist) {
    markChosen(cellData, chooseidlist);
    UpdateContents();
}

}  // namespace game
