/*
 * Ties two buttons to the views of the game services; each tap starts a routine, bound to shown(),
 * that may have to sign in before it shows anything.
 */
#include "startup/services/DialogGooglePlayGameSelect.h"

#include "startup/services/GooglePlayGameManager.h"

namespace game {

void DialogGooglePlayGameSelect::OnEnabledScreen() {
    ClosableDialog::OnEnabledScreen();
    mButtonAchievements->onClick(
        shown(), [this] { start(shown(), GooglePlayGameManager::Instance().ShowAchievements()); });
    mButtonLeaderboard->onClick(
        shown(), [this] { start(shown(), GooglePlayGameManager::Instance().ShowLeaderboard()); });
}

}  // namespace game
