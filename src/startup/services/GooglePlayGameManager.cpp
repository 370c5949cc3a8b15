/*
 * Passes sign-in, reports and views on to the platform's game services through one pointer, which
 * Init() sets. While it is null, sign-in and reports answer false, and signing out does nothing.
 */
#include "startup/services/GooglePlayGameManager.h"

#include "base/device/Services.h"

namespace game {

void GooglePlayGameManager::Init() {
    if (auto* services = platformServices()) mGames = &services->games;
}

Routine<bool> GooglePlayGameManager::Login() {
    if (!mGames) co_return false;
    co_return co_await mGames->signIn();
}

void GooglePlayGameManager::Logout() {
    if (mGames) mGames->signOut();
}

bool GooglePlayGameManager::IsLogined() const {
    return mGames && mGames->isSignedIn();
}

Routine<bool> GooglePlayGameManager::AchievementUnlock(std::string id, double progress) {
    if (!mGames) co_return false;
    co_return co_await mGames->reportAchievement(std::move(id), progress);
}

Routine<bool> GooglePlayGameManager::LeaderboardSendScore(std::string id, int64_t score) {
    if (!mGames) co_return false;
    co_return co_await mGames->reportScore(std::move(id), score);
}

Routine<> GooglePlayGameManager::show(void (GameServices::*view)()) {
    // The pointer is sure to be set here: both IsLogined() and Login() give false without it.
    if (IsLogined() || co_await Login()) (mGames->*view)();
}

}  // namespace game
