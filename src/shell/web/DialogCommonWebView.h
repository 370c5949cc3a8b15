#pragma once

#include <string>

#include "shell/screens/ScreenBase.h"
#include "shell/web/WebView.h"

namespace game {

struct ArgumentDialogCommonWebViewParam {
    std::string Url;
    std::string KeyTitle;  // text id
};

// Shows a web page. Its id is spelled "DialogCommonWebview".
class DialogCommonWebView : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;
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
