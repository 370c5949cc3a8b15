/*
 * Shows legal pages in one web view that the tabs share. Opening loads the general page; changing
 * the tab swaps the views and label colours, then loads the tab's own page.
 */
#include "meta/settings/DialogImportantSubjects.h"

#include "base/addresses/AppDefine.h"

namespace game {

void DialogImportantSubjects::OnEnabledScreen() {
    closeWith({mButtonOK, mButtonClose}, mButtonOutView);
    SetWebView(AppDefine::getLegalFilePath());
}

void DialogImportantSubjects::SetWebView(const std::string& address) {
    if (!address.empty()) imageFrame->load(address);
}

void DialogImportantSubjects::ChangeTabScreen(SELECT_TAB tab) {
    struct Tab {
        CustomButton* button;
        Object* view;
        const std::string& address;
    };
    // The rows must follow the order of SELECT_TAB, because the tab's value is the index:
    // TAB_SIKINKESSAI is 2 and picks the third.
    const Tab tabs[] = {
        {mButtonPrismRiyouKiyakuTab, mPrismRiyouKiyakuView, mUrlPrismRiyouKiyaku},
        {mButtonTokuteiShoutorihikiTab, mTokuteiShoutorihikiView, mUrlTokuteiShoutorihiki},
        {mButtonSikinKessaiTab, mSikinKessaiView, mUrlSikinKessai},
    };
    mCurrentTab = tab;
    // Keeps a value outside the enum from indexing past the array.
    if (tab < TAB_PRISMRIYOUKIYAKU || tab > TAB_SIKINKESSAI) return;
    for (const Tab& one : tabs) {
        bool isChosen = &one == &tabs[tab];
        one.view->setActive(isChosen);
        one.button->label()->setColor(isChosen ? mSelectedTextColor : mDefaultTextColor);
    }
    SetWebView(tabs[tab].address);
}

}  // namespace game
