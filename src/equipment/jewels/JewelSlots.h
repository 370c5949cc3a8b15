#pragma once

#include "common/icons/ArgumentDialogBuildingDetailParam.h"
#include "common/icons/CityIconCellBase.h"
#include "shell/widgets/CustomButton.h"

namespace game {

struct JewelSetSlotCellData {
    enum JEWEL_SLOT_STATUS { NOT_OPENED, FREE, OCCUPIED };
    int32_t mSlotId = 0;
    int32_t mJewelId = 0;  // 0: none
    std::string mAgentId;
    bool mIsMarker = false;    // a better one of its series is in stock
    int32_t mOpenedLevel = 0;  // the VIP level that opens the slot
    OnWearChanged mOnChangeJewel;
    JEWEL_SLOT_STATUS mSlotStatus = NOT_OPENED;
};

// One of a girl's places for a jewel.
class JewelSetSlotCell : public Component {
public:
    void SetData(JewelSetSlotCellData data);
    void OnClickedSlotButton();
    void onStart() override;

private:
    void ClosSloteNotOpenedDialogEventReceive(int select);
    Routine<> explainLock();

    JewelSetSlotCellData mData;

    CityIconCellBase* mItemIcon;
    Object *mMarkerObject, *mFreeSlotObject, *mOpenSlotObject, *mNotOpenSlotObject;
    Label* mTextReleaseLevel;
    CustomButton* mSlotButton;
    WIDGETS(mItemIcon, mMarkerObject, mFreeSlotObject, mOpenSlotObject, mNotOpenSlotObject,
            mTextReleaseLevel, mSlotButton)
};

// All jewel slots of a girl, on a panel of 800 x 520. A page of the camp places it with
//     <Box use="layouts/JewelSlots.xml" id="mJewelSlotManager"/>
// sets `onChanged` once, and calls SetAgentId and Reload for every girl that it shows.
class JewelSlotManager : public Component {
public:
    TemplatePtr mJewelSlotPartsTemplate;  // from the layout
    OnWearChanged onChanged;              // the page fills itself anew, and this with it

    void SetAgentId(std::string agentId) { mAgentId = std::move(agentId); }  // "-1": nobody
    void Reload();
    void SetSlotState(int occupiedNum, int availableNum);
    void OnChangeEquipJewel(const std::optional<data_VessamorStatus>& before);

private:
    JewelSetSlotCellData describe(int32_t slotId);

    std::string mAgentId = "-1";
    std::vector<JewelSetSlotCell*> mCells;  // kept from girl to girl

    Label *mTextOccupiedSlotNum, *mTextAvailableSlotNum;
    Object* mJewelSlotsView;
    WIDGETS(mTextOccupiedSlotNum, mTextAvailableSlotNum, mJewelSlotsView)
};

}  // namespace game
