#pragma once

#include <string>

#include "shell/dialogs/ClosableDialog.h"
#include "shell/web/WebView.h"

namespace game {

struct ArgumentDialogGachaDetailParam {
    std::string url;
    int32_t id = 0;
};

// Shows a gacha's page, from the web or from those that ship with the game.
class DialogGachaDetail : public ClosableDialog {
public:
    void OnEnabledScreen() override;
    void OnDisableScreen() override { imageFrame->destroyChildren(); }

    void load(const std::string& url);
    Routine<> prepareHtml(int32_t gacha_id);  // the built-in page, by way of a local file

private:
    CustomButton* mButtonClose;
    Object* imageFrame;
    WIDGETS(mButtonClose, imageFrame)
};

}  // namespace game
