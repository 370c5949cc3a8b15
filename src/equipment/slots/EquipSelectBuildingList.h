#pragma once

#include "characters/camp/Camp.h"
#include "equipment/slots/BuildingFacts.h"
#include "shell/lists/QmrListView.h"
#include "shell/widgets/CustomButton.h"

namespace game {

class EquipSelectBuildingList;

struct EquipSelectBuildingCellData {
    enum SELECT_BUILDING_STATUS { CAN_EQUIP, EQUIPED };
    data_EquipBuildingData mBuildingData;
    SELECT_BUILDING_STATUS mBuildingStatus = CAN_EQUIP;
    EquipSelectBuildingList* mListscript = nullptr;  // none: the row stands alone
    EQUIP_SLOT_TYPE mEquipSlotType = EQUIP_SLOT_TYPE::LANDMARK;
};

// A building that may go into a slot, or the one that is there.
class EquipSelectBuildingCell : public QmrListViewCell<EquipSelectBuildingCellData> {
public:
    void UpdateContent(const EquipSelectBuildingCellData& data) override;
    void OnSelectedBuilding();
    void onStart() override;

private:
    EquipSelectBuildingList* mListScript = nullptr;
    std::string mBuildingId;

    BuildingFacts mFacts;
    CustomButton* mButtonEquip;
    WIDGETS(mFacts, mButtonEquip)
};

// The buildings that may go into a slot, the strongest first.
class EquipSelectBuildingList : public QmrListView<EquipSelectBuildingCellData> {
public:
    Signal<std::string> OnSelectedBuilding;

    void UpdateList(int32_t slotId, const std::string& agentId);
    static void SortEquipBuildingList(std::vector<data_EquipBuildingData*>& order);
};

}  // namespace game
