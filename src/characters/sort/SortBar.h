#pragma once

#include <functional>

#include "base/settings/TemporarilySaved.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Label.h"
#include "shell/widgets/CustomButton.h"

namespace game {

// Shows and changes how all lists of characters are sorted (TemporarilySaved).
//     mSortBar->Initialize(shown(), [this] { relist(); });
class SortBar : public Component {
public:
    // At every showing. `onChanged` follows each choice of the player's.
    void Initialize(Bag& shown, std::function<void()> onChanged);
    void ChangeSortType(VESSAMOR_SORT_TYPE type);
    void ChangeSortOrder(SORT_ORDER order);

private:
    void OnSelectedSortType(VESSAMOR_SORT_TYPE type);
    void OnSelectedSortOrder(SORT_ORDER order);
    void openSortSetting();

    std::function<void()> mOnChanged;

    CustomButton *mButtonSortCategory, *mButtonAscendingOrder, *mButtonDescendingOrder;
    Label* mTextSortCategoryTitle;
    WIDGETS(mButtonSortCategory, mButtonAscendingOrder, mButtonDescendingOrder,
            mTextSortCategoryTitle)
};

}  // namespace game
