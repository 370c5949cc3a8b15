#pragma once

#include <string>

#include "shell/dialogs/ClosableDialog.h"
#include "shell/web/WebView.h"

namespace game {

// The dialog takes this argument, but shows the news of the version file whatever it says.
struct ArgumentDialogNoticeParam {
    std::string url;
};

// Shows the notices, and remembers when they were read.
class DialogNotice : public ClosableDialog {
public:
    void OnEnabledScreen() override;
    void OnDisableScreen() override;

private:
    CustomButton* mButtonClose;
    WebView* imageFrame;
    WIDGETS(mButtonClose, imageFrame)
};

}  // namespace game
