/*
 * Declares the dialog that fills or empties one slot. Its members hold the state of one opening:
 * whose slot it is, what is in it, how she stood before and whom to tell. OnEnabledScreen has to
 * set them before attach or detach can use them.
 */
#pragma once

#include "characters/buildings/ArgumentDialogSelectBuildingParam.h"
#include "equipment/slots/EquipSelectBuildingList.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

// Chooses the building for one slot of a girl, or empties the slot.
class DialogSelectBuilding : public ClosableDialog {
public:
    void OnEnabledScreen() override;

    void OnSelectedBuilding(const std::string& buildingId);
    void SetNoneValidEquipList(bool isNone) { mNoneValidEquipText->setActive(isNone); }

private:
    void showCurrent(const std::optional<ArgumentDialogBuildingDetailParam>& current);
    Routine<> attach(std::string buildingId);
    Routine<> detach();
    void reportChange();

    // This and the agent's "-1" are only placeholders until an argument has been read.
    int32_t mSlotId = -1;
    std::string mAgentId = "-1";
    std::string mBuildingId;  // that is in the slot; empty for none
    OnWearChanged mOnChangeEquip;
    // Handed to mOnChangeEquip after a successful change.
    std::optional<data_VessamorStatus> mBeforeStatus;

    Label* textCurrentEquipNone;
    CanvasGroup* canvasGroupCurrentEquipInfo;
    CustomButton *mButtonClose, *mButtonOK, *mButtonRemove;
    Object* mNoneValidEquipText;
    EquipSelectBuildingCell* equipSelectBuildCell_Current;
    EquipSelectBuildingList* mListScript;
    WIDGETS(textCurrentEquipNone, canvasGroupCurrentEquipInfo, mButtonClose, mButtonOK,
            mButtonRemove, mNoneValidEquipText, equipSelectBuildCell_Current, mListScript)
};

}  // namespace game
