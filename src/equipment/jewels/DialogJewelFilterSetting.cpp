/*
 * Lets the player switch filter values on and off and hands the chosen ones back in one go. The
 * buttons hold the choice themselves: the argument sets them on opening, and DecideFilterType
 * reads them again.
 */
#include "equipment/jewels/DialogJewelFilterSetting.h"

#include <algorithm>

namespace game {

void JewelFilterSettingButton::onStart() {
    mBaseButton->onClick(life(), [this] { SetButtonSelected(!IsSelected()); });
}

const std::string& JewelFilterSettingButton::ButtonTextLabel() const {
    return mTextButtonLabel->object().get<TextLocalizer>()->LocalizeTextKey;
}

// Whether mIsOnObject is active is the only record of the choice, and IsSelected() reads it back.
// Hiding that object for any other reason would deselect the value.
void JewelFilterSettingButton::SetButtonSelected(bool isSelected) {
    mIsOnObject->setActive(isSelected);
    mTextButtonLabel->setColor(isSelected ? mOnTextColor : mOffTextColor);
}

void DialogJewelFilterSetting::OnEnabledScreen() {
    const auto* param = argument<ArgumentDialogJewelFilterSettingParam>();
    if (!param) return close();
    for (JewelFilterSettingButton* button : mFilterButtonList)
        button->SetButtonSelected(std::ranges::count(param->selectedFliters, button->FilterType()));
    mOnSelectedFilterType = param->onSelectedFilterType;

    closeWith({mButtonClose, mButtonCancel});
    mButtonDecide->onClick(shown(), [this] { DecideFilterType(); });
    mButtonAllReset->onClick(shown(), [this] { OnClickedAllResetButton(); });
}

void DialogJewelFilterSetting::DecideFilterType() {
    JewelFilters filters;
    for (const JewelFilterSettingButton* button : mFilterButtonList) {
        if (button->IsSelected()) filters.push_back(button->FilterType());
    }
    // With no button on, this passes an empty list, which stands for no filter.
    if (mOnSelectedFilterType) mOnSelectedFilterType(filters);
    close();
}

// Only the buttons change here; the caller's filter stays as it is until the player decides.
void DialogJewelFilterSetting::OnClickedAllResetButton() {
    for (JewelFilterSettingButton* button : mFilterButtonList) button->SetButtonSelected(false);
}

}  // namespace game
