/*
 * Gives a dialog two buttons, each of which starts a routine of GooglePlayGameManager: one for the
 * achievements, one for the leaderboard.
 */
#include "startup/DialogGooglePlayGameSelect.h"

#include "startup/GooglePlayGameManager.h"

namespace game {

void DialogGooglePlayGameSelect::OnEnabledScreen() {
    ClosableDialog::OnEnabledScreen();
    mButtonAchievements->onClick(
        shown(), [this] { start(shown(), GooglePlayGameManager::ShowAchievements()); });
    mButtonLeaderboard->onClick(
        shown(), [this] { start(shown(), GooglePlayGameManager::ShowLeaderboard()); });
}

}  // namespace game
