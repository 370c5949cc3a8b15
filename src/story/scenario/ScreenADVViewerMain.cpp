/*
 * Opens the story screen with the typed text as its scenario id when the button is tapped, and
 * logs a line once that story ends.
 */
#include "story/scenario/ScreenADVViewerMain.h"

#include "engine/core/Log.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/scenario/StoryPlayParams.h"

namespace game {

void ScreenADVViewerMain::OnEnabledScreen() {
    buttonStart->onClick(shown(), [this] { OnAdventureOpenComplete(); });
}

void ScreenADVViewerMain::OnAdventureOpenComplete() {
    // OnEndScenario is static, so the callback doesn't depend on this screen.
    ScreenManager::Instance().AddScreen(ScreenName::Adventure,
                                        StoryPlayParams{inputfield->text(), &OnEndScenario});
}

void ScreenADVViewerMain::OnEndScenario() {
    logInfo("アドベンチャーの再生が完了しました");
}

}  // namespace game
