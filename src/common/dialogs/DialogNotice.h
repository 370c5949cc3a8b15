#pragma once

#include "shell/screens/ScreenBase.h"
#include "shell/web/WebView.h"

namespace game {

// Shows the notices, and remembers when they were read.
class DialogNotice : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;
    void OnDisableScreen() override;

private:
    CustomButton* mButtonClose;
    WebView* imageFrame;
    WIDGETS(mButtonClose, imageFrame)
};

}  // namespace game
