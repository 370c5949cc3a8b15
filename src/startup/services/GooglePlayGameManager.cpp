#include "startup/services/GooglePlayGameManager.h"

#include "base/device/Services.h"

namespace game {
namespace {

GameServices* games() {
    auto* services = platformServices();
    return services ? &services->games : nullptr;
}

Routine<> show(void (GameServices::*view)()) {
    bool isSignedIn = GooglePlayGameManager::IsLogined();
    if (!isSignedIn) isSignedIn = co_await GooglePlayGameManager::Login();
    if (isSignedIn) (games()->*view)();
}

}  // namespace

Routine<bool> GooglePlayGameManager::Login() {
    bool isSignedIn = false;
    if (games()) isSignedIn = co_await games()->signIn();
    co_return isSignedIn;
}

bool GooglePlayGameManager::IsLogined() {
    return games() && games()->isSignedIn();
}
Routine<> GooglePlayGameManager::ShowAchievements() {
    return show(&GameServices::showAchievements);
}
Routine<> GooglePlayGameManager::ShowLeaderboard() {
    return show(&GameServices::showLeaderboards);
}

}  // namespace game
