#pragma once

#include <string>

#include "shell/dialogs/ClosableDialog.h"
#include "shell/web/WebView.h"

namespace game {

// The legal notices: the page that the version file names.
class DialogImportantSubjects : public ClosableDialog {
public:
    enum SELECT_TAB : int { TAB_PRISMRIYOUKIYAKU, TAB_TOKUTEISHOUTORIHIKI, TAB_SIKINKESSAI };
    static constexpr Color mDefaultTextColor{0.15686275f, 0.15686275f, 0.15686275f, 1};
    static constexpr Color mSelectedTextColor{1, 1, 1, 1};

    // The tabs' own pages. A tab without one leaves the page that shows.
    std::string mUrlPrismRiyouKiyaku, mUrlTokuteiShoutorihiki, mUrlSikinKessai;
    SELECT_TAB mCurrentTab = TAB_PRISMRIYOUKIYAKU;

    void OnEnabledScreen() override;
    void OnDisableScreen() override { imageFrame->clear(); }

    void ChangeTabScreen(SELECT_TAB tab);

private:
    void SetWebView(const std::string& address);

    CustomButton *mButtonOK, *mButtonClose, *mButtonOutView, *mButtonPrismRiyouKiyakuTab,
        *mButtonTokuteiShoutorihikiTab, *mButtonSikinKessaiTab;
    Object *mPrismRiyouKiyakuView, *mTokuteiShoutorihikiView, *mSikinKessaiView;
    WebView* imageFrame;
    WIDGETS(mButtonOK, mButtonClose, mButtonOutView, mButtonPrismRiyouKiyakuTab,
            mButtonTokuteiShoutorihikiTab, mButtonSikinKessaiTab, mPrismRiyouKiyakuView,
            mTokuteiShoutorihikiView, mSikinKessaiView, imageFrame)
};

}  // namespace game
