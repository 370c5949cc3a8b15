/*
 * Shows a long text in a scroll view: each opening goes back to the top and starts a routine that
 * loads the text and fills the label, with an empty string if no asset came.
 */
#include "startup/title/DialogRule.h"

#include "assets/loading/AssetManager.h"
#include "shell/text/TextManager.h"

namespace game {

void DialogRule::OnEnabledScreen() {
    ClosableDialog::OnEnabledScreen();
    mScroll->toTop();
    start(shown(), LoadRuleData(TextManager::instance().LoadRuleTextFilePath()));
}

Routine<> DialogRule::LoadRuleData(std::string path) {
    auto request = AssetManager::Asset_LoadAssetAsyncCheckInResource<TextAsset>(path);
    co_await until([&] { return request->isDone; });
    mTextRule->setText(request->asset ? *request->asset : "");
}

}  // namespace game
