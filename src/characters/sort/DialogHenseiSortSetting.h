/*
 * Declares the dialog that picks a sort type, and the argument through which its opener hears of
 * the decision. The titles, the buttons and the enum share one numbering, so they have to change
 * together.
 */
#pragma once

#include <array>
#include <functional>

#include "base/settings/TemporarilySaved.h"
#include "shell/dialogs/ClosableDialog.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

struct ArgumentDialogHenseiSortSettingParam {
    VESSAMOR_SORT_TYPE sortType = TYPE_ORDER_GETTIME;
    std::function<void(VESSAMOR_SORT_TYPE)> onSelectedSortType;
};

// Chooses by what the lists of characters are sorted.
class DialogHenseiSortSetting : public ClosableDialog {
public:
    // Indexed by VESSAMOR_SORT_TYPE. SortBar takes its title from here too, and the size sets how
    // many order buttons there are.
    static constexpr std::array SORT_TITLE_LABEL{
        "ORDER_LEVEL",        "ORDER_GETTIME",          "ORDER_TOTALPOWER", "ORDER_GDP",
        "ORDER_AGRICULTURAL", "ORDER_INDUSTRY",         "ORDER_COMMERCIAL", "ORDER_SATISFACTION",
        "ORDER_MIND",         "ORDER_ATTRACTCUSTOMERS", "ORDER_ENDURANCE"};

    void OnEnabledScreen() override;
    // Leaving by the back key also restores the earlier type.
    void OnBackKey() override { cancel(); }

private:
    void decide();
    void cancel();

    // What cancel writes back to TemporarilySaved.
    VESSAMOR_SORT_TYPE mInitonSelectedSortType = TYPE_ORDER_GETTIME;

    CustomButton *mButtonClose, *mButtonCancel, *mButtonDecide;
    std::array<CustomButton*, SORT_TITLE_LABEL.size()> mButtonOrders;
    CustomToggleGroup* mToggleGroup;
    WIDGETS(mButtonClose, mButtonCancel, mButtonDecide, mButtonOrders, mToggleGroup)
};

}  // namespace game
