#pragma once

#include <string>

#include "shell/dialogs/ClosableDialog.h"
#include "shell/web/WebView.h"

namespace game {

// Chooses a place in the help; without it, the help begins at its start page.
struct ArgumentDialogHelpParam {
    std::string first, second;
};

// The help pages that ship with the game.
class DialogHelp : public ClosableDialog {
public:
    static std::string addressOf(const ArgumentDialogHelpParam* place);

    void OnEnabledScreen() override;
    void OnDisableScreen() override { imageFrame->clear(); }

private:
    CustomButton* mButtonClose;
    WebView* imageFrame;
    WIDGETS(mButtonClose, imageFrame)
};

}  // namespace game
