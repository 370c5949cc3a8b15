/*
 * Keeps the sort bar's title and order buttons in step with TemporarilySaved and tells the owning
 * list when the player picks something else. The Change methods store and display a value; the
 * OnSelected methods do that and then call mOnChanged.
 */
#include "characters/sort/SortBar.h"

#include "characters/sort/DialogHenseiSortSetting.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "shell/text/TextManager.h"

namespace game {

void SortBar::Initialize(Bag& shown, std::function<void()> onChanged) {
    mOnChanged = std::move(onChanged);
    // The Change methods are used here so that setting up the bar doesn't call onChanged.
    ChangeSortType(TemporarilySaved::VessamorSortType);
    ChangeSortOrder(TemporarilySaved::SortOrder);
    mButtonSortCategory->onClick(shown, [this] { openSortSetting(); });
    // The button that shows names the present order, so a tap on it asks for the opposite one.
    mButtonAscendingOrder->onClick(shown, [this] { OnSelectedSortOrder(SORT_ORDER_DESCENDING); });
    mButtonDescendingOrder->onClick(shown, [this] { OnSelectedSortOrder(SORT_ORDER_ASCENDING); });
}

void SortBar::ChangeSortType(VESSAMOR_SORT_TYPE type) {
    TemporarilySaved::VessamorSortType = type;
    const auto& titles = DialogHenseiSortSetting::SORT_TITLE_LABEL;
    auto index = static_cast<size_t>(type);
    // A type beyond the titles leaves the label blank.
    mTextSortCategoryTitle->setText(
        index < titles.size() ? TextManager::instance().Get(titles[index]) : "");
}

void SortBar::ChangeSortOrder(SORT_ORDER order) {
    TemporarilySaved::SortOrder = order;
    mButtonAscendingOrder->object().setActive(order == SORT_ORDER_ASCENDING);
    mButtonDescendingOrder->object().setActive(order != SORT_ORDER_ASCENDING);
}

void SortBar::OnSelectedSortType(VESSAMOR_SORT_TYPE type) {
    ChangeSortType(type);
    mOnChanged();
}

void SortBar::OnSelectedSortOrder(SORT_ORDER order) {
    ChangeSortOrder(order);
    mOnChanged();
}

void SortBar::openSortSetting() {
    // The dialog has already stored the type by then; this path renews the title and calls
    // mOnChanged.
    auto decided = whileThere(this, [this](VESSAMOR_SORT_TYPE type) { OnSelectedSortType(type); });
    ScreenManager::Instance().AddDialog(
        ScreenName::DialogHenseiSortSetting,
        ArgumentDialogHenseiSortSettingParam{TemporarilySaved::VessamorSortType, decided});
}

}  // namespace game
