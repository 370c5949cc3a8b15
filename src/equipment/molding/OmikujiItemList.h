#pragma once

#include "equipment/warehouse/StockGrid.h"
#include "pool/equipment/EquipComparison.h"
#include "pool/equipment/WarehouseQueries.h"

namespace game {

struct OmikujiItemCellData {
    int32_t itemdata_id = 0;
    std::string equip_id;
    const Equip_CompareValuesAll* checkUpperParam = nullptr;  // its list's
    bool choosed = false;
};

// A building that may be melted. It only tells of a tap: the choice is its screen's.
class OmikujiItemCell : public QmrListViewCell<OmikujiItemCellData> {
public:
    void UpdateContent(const OmikujiItemCellData& row) override;
    const OmikujiItemCellData& getCellData() const { return data; }
    static bool isUpperItem(const OmikujiItemCellData& row);
    void OnReceiveLongTap() const;

private:
    CityIconCellBase* itemIcon;
    Object *imageCheckOn, *imageCheckOff, *imageUpper;
    WIDGETS(itemIcon, imageCheckOn, imageCheckOff, imageUpper)

    OmikujiItemCellData data;
};

class OmikujiItemList : public StockGrid<OmikujiItemCellData> {
public:
    void SetCheckUpperParam(const Equip_CompareValuesAll& reference) { upperParam = reference; }
    void DataListUpdate(const WarehouseQueries::Equips& equips,
                        const std::vector<std::string>& chooseidlist);
    void ListDataOnlyUpdate(const std::vector<std::string>& chooseidlist);  // it stays where it is

private:
    Equip_CompareValuesAll upperParam;
};

}  // namespace game
