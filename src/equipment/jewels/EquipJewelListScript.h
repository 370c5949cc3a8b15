#pragma once

#include "common/icons/CityIconCellBase.h"
#include "equipment/jewels/DialogJewelFilterSetting.h"
#include "equipment/slots/EquipStatusCell.h"
#include "shell/lists/QmrListView.h"

namespace game {

class EquipJewelListScript;

struct EquipJewelCellData {
    enum SELECT_STATUS { UNSELECTED, SELECTING };
    SELECT_STATUS mSelectStatus = UNSELECTED;
    int32_t mItemId = 0, mLevel = 0, mSeriese = 0, mNum = 0;
    std::string mName;
    bool mIsEquiped = false, mIsSelected = false;
    StatusBonuses mListUpStatus;
    EquipJewelListScript* mListScript = nullptr;  // none: the row stands alone
};

// A jewel in stock, or the one in the slot.
class EquipJewelCell : public QmrListViewCell<EquipJewelCellData> {
public:
    void UpdateContent(const EquipJewelCellData& data) override;
    void OnClickedChangeButton();
    void onStart() override;

private:
    EquipJewelListScript* mListScript = nullptr;
    int32_t mItemId = 0;

    CityIconCellBase* mItemIcon;
    Label* mTextName;
    EquipStatusCells mEquipStatusList;
    CustomButton* mButtonChange;
    WIDGETS(mItemIcon, mTextName, mEquipStatusList, mButtonChange)
};

// The jewels in stock, those of the worn one's series first.
class EquipJewelListScript : public QmrListView<EquipJewelCellData> {
public:
    int32_t SelectingJewelId = 0;  // being chosen
    int32_t SelectedJewelId = 0;   // passes every filter
    int32_t EquipedJewelId = 0;    // in the slot; never a row
    Signal<int32_t> OnChangeSelectJewel;

    // With isSelected it stays where it has been scrolled to.
    void DataListUpdate(const JewelFilters& filters, bool isSelected);
    int GetListCount() const { return getCellDataCount(); }
    const StatusBonuses* GetSelectedJewelStatus() const;  // null if it is no row
    void ChangeSelectingJewel(int32_t id);
    // Nothing for a jewel that the master data doesn't know.
    std::optional<EquipJewelCellData> describe(int32_t id, int32_t count) const;

private:
    Object* nNothingItemObject;
    WIDGETS(nNothingItemObject)
};

}  // namespace game
