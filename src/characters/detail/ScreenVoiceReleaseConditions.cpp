/*
 * Shows the title and unlock text from its argument, or leaves the labels alone without one. The
 * button takes the same path as the back key: publish result 0, then remove the screen.
 */
#include "characters/detail/ScreenVoiceReleaseConditions.h"

#include "shell/dialogs/DialogMultipurpose.h"
#include "shell/screens/ScreenManager.h"

namespace game {

void ScreenVoiceReleaseConditions::OnEnabledScreen() {
    if (const auto* voice = argument<ScreenVoiceReleaseConditionsParam>()) {
        mTextTitle->setText(voice->title);
        mTextDetail->setText(voice->detail);
    }
    mButtonOutView->onClick(shown(), [this] { OnBackKey(); });
}

void ScreenVoiceReleaseConditions::OnBackKey() {
    publish(DialogMultipurposeResultEvent{0});
    ScreenManager::Instance().RemoveScreen(ScreenID);
}

}  // namespace game
