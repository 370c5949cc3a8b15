#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {

// Reports what the player achieves to the platform's services: leaderboards, achievements, and the
// makers' statistics.
class ServiceReports : public virtual PoolCore {
public:
    // The player's level, and how many characters she has.
    void SendLeaderboard();
    static const std::string& LEADERBOARD_ID_PLAYERLEVEL();
    static const std::string& LEADERBOARD_ID_VESSAMORCOUNT();
    // One achievement for each boss of a list that has been beaten.
    int32_t checkClearAchivement_BossWinCount() const;
    void checkClearAchivement_BossWin();
    void checkAndSendAchivement() { checkClearAchivement_BossWin(); }
    void SendAchivementList(std::vector<std::string> ids);

    // One of these missions is to join a guild for the first time.
    bool CheckAdjustGuildJoinCheckNeed(const std::vector<std::string>& idlist) const;
    void callAdjustGuildJoin() const;
    void callAdjustFirstVipLevel() const;

private:
    std::vector<std::string> clearedBossAchievements() const;
    void track(const std::string& token) const;

    Bag mReports;  // those under way
};

}  // namespace game
