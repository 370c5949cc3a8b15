#pragma once

#include "base/Game.h"

namespace game {

// The player's account in the platform's game services. What the player achieves is reported there
// by the pool; see ServiceReports.
class GooglePlayGameManager {
public:
    static Routine<bool> Login();
    static bool IsLogined();
    // Signs in first, if need be; without that there is nothing to see.
    static Routine<> ShowAchievements();
    static Routine<> ShowLeaderboard();
};

}  // namespace game
