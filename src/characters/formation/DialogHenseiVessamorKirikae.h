/*
 * Declares the dialog that fills one slot of a team. It is opened with the slot, the team's type
 * and a callback, and joins a sort bar, a HenseiCharaSelect list and the buttons.
 */
#pragma once

#include "characters/formation/HenseiCharaSelect.h"
#include "characters/sort/SortBar.h"
#include "shell/dialogs/ClosableDialog.h"

namespace game {

struct ArgumentDialogHenseiVessamorKirikaeParam {
    int slotId = CENTER_SLOT_ID;
    HENSEI_TYPE henseiType = TYPE_HOUCHI;
    std::function<void()> onCompletedChangeMember;
};

// Puts a girl into one slot of a team, or empties the slot.
class DialogHenseiVessamorKirikae : public ClosableDialog {
public:
    void OnEnabledScreen() override;

    void OnChangeSelectChara(const std::string& characterId);

private:
    void relist();
    Routine<> decide();

    ArgumentDialogHenseiVessamorKirikaeParam mParam;
    // Until it is assigned, this equals the id of the list's removal entry, "-1", and so names no
    // girl.
    std::string mFirstSelectedCharacterId = HenseiCharaSelect::REMOVE_SLOT_VESSAMOR_ID;

    CustomButton *mButtonClose, *mButtonCancel, *mButtonDecide;
    SortBar* mSortBar;
    HenseiCharaSelect* mCharaSelectScript;
    WIDGETS(mButtonClose, mButtonCancel, mButtonDecide, mSortBar, mCharaSelectScript)
};

}  // namespace game
