/*
 * Lets the player try out sort types, writing each tap straight into TemporarilySaved. decide
 * reports the type that stands there to the opener, while cancel puts back the one noted at
 * opening.
 */
#include "characters/sort/DialogHenseiSortSetting.h"

namespace game {

void DialogHenseiSortSetting::OnEnabledScreen() {
    // Noted before any button is bound, since a tap overwrites the saved type.
    mInitonSelectedSortType = TemporarilySaved::VessamorSortType;
    mToggleGroup->Initialize(mInitonSelectedSortType);
    for (CustomButton* button : {mButtonClose, mButtonCancel}) {
        button->onFirstClick(shown(), [this] { cancel(); });
    }
    for (int i = 0; CustomButton * key : mButtonOrders) {
        // A button's place in mButtonOrders is its enum value.
        auto type = static_cast<VESSAMOR_SORT_TYPE>(i++);
        key->onClick(shown(), [type] { TemporarilySaved::VessamorSortType = type; });
    }
    mButtonDecide->onClick(shown(), [this] { decide(); });
}

void DialogHenseiSortSetting::decide() {
    const auto* given = argument<ArgumentDialogHenseiSortSettingParam>();
    if (given && given->onSelectedSortType) {
        given->onSelectedSortType(TemporarilySaved::VessamorSortType);
    }
    close();
}

void DialogHenseiSortSetting::cancel() {
    TemporarilySaved::VessamorSortType = mInitonSelectedSortType;
    close();
}

}  // namespace game
