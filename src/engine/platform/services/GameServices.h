#pragma once

#include <cstdint>
#include <string>

#include "engine/core/Routine.h"

namespace engine {

// The platform's own account for games, with achievements and leaderboards.
class GameServices {
public:
    virtual ~GameServices() = default;

    virtual Routine<bool> signIn() = 0;
    virtual void signOut() = 0;
    virtual bool isSignedIn() const = 0;

    // False when it wasn't taken: nobody is signed in, or there is no way through.
    virtual Routine<bool> reportAchievement(std::string id, double percent) = 0;
    virtual Routine<bool> reportScore(std::string leaderboard, int64_t score) = 0;

    // The platform's own views, for who is signed in.
    virtual void showAchievements() = 0;
    virtual void showLeaderboards() = 0;
};

}  // namespace engine
