/*
 * Declares the dialog as short steps that lead into one another. A pick or the detach button goes
 * through OnChangeSelectJewel and OnClickedDecideButton to wear(), while the filter dialog answers
 * through OnSelectedFilterType to ChangeFilterSetting. The id being chosen is kept in the list,
 * not here.
 */
#pragma once

#include "equipment/jewels/ArgumentDialogEquipJewelSelectParam.h"
#include "equipment/jewels/EquipJewelListScript.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// Chooses the jewel for one slot of a girl, or empties the slot.
class DialogEquipJewelSelect : public ClosableDialog {
public:
    void OnEnabledScreen() override;

    void OnChangeSelectJewel(int32_t jewelId);  // 0: none
    void OnClickedDetachButton() { OnChangeSelectJewel(0); }
    // Takes no id of its own but sends what the list holds at that moment, so SelectingJewelId
    // must be set before the call.
    void OnClickedDecideButton() { start(shown(), wear(mItemListScript->SelectingJewelId)); }
    void OnClickedFilterSettings() { OpenFilterSettingDialog(); }
    void OpenFilterSettingDialog();
    void OnSelectedFilterType(const JewelFilters& filters) { ChangeFilterSetting(filters); }
    void ChangeFilterSetting(const JewelFilters& filters);
    void UpdateJewelList(bool isSelected);
    static void OpenTextMessageDialog(std::string message);

private:
    Routine<> loadStock();
    void InitializedSceneObjects();
    void showFilterState(bool isFiltered);
    Routine<> wear(int32_t jewelId);

    int32_t mSlotId = 0;
    std::string mAgentId;
    OnWearChanged mOnChangeJewel;
    // Empty means unfiltered. It is kept so that the filter dialog can open with the values now in
    // force.
    JewelFilters mFilterSettings;
    std::optional<data_VessamorStatus> mBeforeStatus;

    CustomButton *mButtonClose, *mButtonFilterSettings, *mButtonDetach, *mButtonOK;
    Label *mTextAppliedFilter, *mTextCurrentEquipNone;
    CustomToggle_UseCustomButton* mToggleButton;
    EquipJewelCell* mEquipJewelCellCurrent;
    EquipJewelListScript* mItemListScript;
    CanvasGroup* mCanvasGroupCurrentEquipInfo;
    WIDGETS(mButtonClose, mButtonFilterSettings, mButtonDetach, mButtonOK, mTextAppliedFilter,
            mTextCurrentEquipNone, mToggleButton, mEquipJewelCellCurrent, mItemListScript,
            mCanvasGroupCurrentEquipInfo)
};

}  // namespace game
