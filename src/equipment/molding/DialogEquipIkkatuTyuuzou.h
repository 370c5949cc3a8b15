/*
 * Declares the rarity dialog, whose buttons, check marks and flags are three arrays with one
 * shared index, the rank.
 */
#pragma once

#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// Chooses the rarities that the molding lottery offers as material.
class DialogEquipIkkatuTyuuzou : public ClosableDialog {
public:
    // The values serve as array indexes, so they must run from 0 without gaps. COUNTMAX is 8, the
    // length that IkkatuTyuuzouResutEvent also has.
    enum IKKATUTYUUZOURANKBUTTON { N, HN, R, HR, SR, SSR, UR, LG, COUNTMAX };

    void OnEnabledScreen() override;

private:
    void selectAll();
    void showMarks();
    void decide();

    CustomButton *Button_Close, *Button_Cancel, *Button_Decide, *Button_AllSelect;
    std::array<CustomButton*, COUNTMAX> Button_Rank;
    std::array<Object*, COUNTMAX> CheckMark_Rank;
    WIDGETS(Button_Close, Button_Cancel, Button_Decide, Button_AllSelect, Button_Rank,
            CheckMark_Rank)

    std::array<bool, COUNTMAX> rankflags{};
};

}  // namespace game
