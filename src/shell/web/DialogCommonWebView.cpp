/*
 * Shows the page and title that its argument asks for, hides the page while another screen is in
 * front, and empties the web view when the screen goes.
 */
#include "shell/web/DialogCommonWebView.h"

#include "shell/screens/ScreenManager.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogCommonWebView::OnEnabledScreen() {
    // A dialog in front has the player's whole attention.
    everyFrame(shown(), [this] {
        auto front = ScreenManager::Instance().GetCurrentScreen();
        imageFrame->object().setActive(front && front->screenid == ScreenID);
    });
    closeWith({buttonClose});
    ArgumentDialogCommonWebViewParam wanted;
    if (auto* given = argument<ArgumentDialogCommonWebViewParam>()) wanted = *given;
    const TextManager& texts = TextManager::instance();
    // An unknown title id hides the title's object rather than showing the id, as Get alone would.
    bool hasTitle = texts.isGet(wanted.KeyTitle);
    imageTitle->setActive(hasTitle);
    if (hasTitle) textTitle->setText(texts.Get(wanted.KeyTitle));
    load(wanted.Url);
}

void DialogCommonWebView::load(const std::string& url) {
    imageFrame->load(url);
}

void DialogCommonWebView::OnDisableScreen() {
    imageFrame->clear();
}

}  // namespace game
