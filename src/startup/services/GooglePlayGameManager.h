#pragma once

#include "base/SingletonComponent.h"
#include "engine/platform/services/GameServices.h"
#include "pool/core/Neighbours.h"

namespace game {

// The player's account in the platform's game services, to which the pool reports what she
// achieves.
class GooglePlayGameManager : public SingletonComponent<GooglePlayGameManager>,
                              public GamesAccount {
public:
    void Init();  // at the title; until then nobody is signed in, and nothing is reported

    Routine<bool> Login();
    void Logout();
    bool IsLogined() const;

    Routine<bool> AchievementUnlock(std::string id, double progress) override;
    Routine<bool> LeaderboardSendScore(std::string id, int64_t score) override;

    // Signs in first, if need be; without that there is nothing to see.
    Routine<> ShowAchievements() { return show(&GameServices::showAchievements); }
    Routine<> ShowLeaderboard() { return show(&GameServices::showLeaderboards); }

private:
    Routine<> show(void (GameServices::*view)());

    GameServices* mGames = nullptr;
};

}  // namespace game
