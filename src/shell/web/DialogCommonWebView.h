#pragma once

#include <string>

#include "shell/dialogs/ClosableDialog.h"
#include "shell/web/WebView.h"

namespace game {

struct ArgumentDialogCommonWebViewParam {
    std::string Url;
    std::string KeyTitle;  // text id
};

// Shows a web page. Its id is spelled "DialogCommonWebview".
class DialogCommonWebView : public ClosableDialog {
public:
    void OnEnabledScreen() override;
    void OnDisableScreen() override;

private:
    void load(const std::string& url);

    CustomButton* buttonClose;
    Label* textTitle;
    Object* imageTitle;
    WebView* imageFrame;
    WIDGETS(buttonClose, textTitle, imageTitle, imageFrame)
};

}  // namespace game
