#pragma once

#include <vector>

#include "shell/dialogs/ClosableDialog.h"
#include "shell/text/TextLocalizer.h"

namespace game {

// The values that a list of jewels can be narrowed to. Each is one below its JEWEL_STATUS_ID.
enum JEWEL_FILTER_TYPE : int32_t {
    TYPE_FILTER_FARM,
    TYPE_FILTER_INDU,
    TYPE_FILTER_COMM,
    TYPE_FILTER_GDP,
    TYPE_FILTER_SAT,
    TYPE_FILTER_MEN,
    TYPE_FILTER_OFF,
    TYPE_FILTER_DEF,
};
using JewelFilters = std::vector<JEWEL_FILTER_TYPE>;

struct ArgumentDialogJewelFilterSettingParam {
    JewelFilters selectedFliters;
    std::function<void(const JewelFilters&)> onSelectedFilterType;
};

// One value of the filter; a tap turns it on or off.
class JewelFilterSettingButton : public Component {
public:
    // From the layout.
    JEWEL_FILTER_TYPE mFilterType = TYPE_FILTER_GDP;
    Color mOffTextColor, mOnTextColor;

    JEWEL_FILTER_TYPE FilterType() const { return mFilterType; }
    bool IsSelected() const { return mIsOnObject->isActiveSelf(); }
    const std::string& ButtonTextLabel() const;  // the id of its text
    void SetButtonSelected(bool isSelected);
    void onStart() override;

private:
    CustomButton* mBaseButton;
    Label* mTextButtonLabel;
    Object* mIsOnObject;
    WIDGETS(mBaseButton, mTextButtonLabel, mIsOnObject)
};

// Asks which values the listed jewels are to raise.
class DialogJewelFilterSetting : public ClosableDialog {
public:
    void OnEnabledScreen() override;

    void DecideFilterType();
    void OnClickedAllResetButton();

private:
    std::function<void(const JewelFilters&)> mOnSelectedFilterType;

    CustomButton *mButtonClose, *mButtonCancel, *mButtonDecide, *mButtonAllReset;
    std::vector<JewelFilterSettingButton*> mFilterButtonList;
    WIDGETS(mButtonClose, mButtonCancel, mButtonDecide, mButtonAllReset, mFilterButtonList)
};

}  // namespace game
