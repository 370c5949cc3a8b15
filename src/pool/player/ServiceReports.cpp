/*
 * Reports the player's progress to outside services: scores and achievements go to the games
 * account, single events to the tracking service. Scores and achievements are sent by coroutines
 * started on mReports, and are dropped when no games account is connected. Boss achievements are
 * worked out anew from master rows and stage records on each call, and the same list is either
 * counted or sent.
 */
#include "pool/player/ServiceReports.h"

#include <algorithm>

#include "base/addresses/AppDefine.h"
#include "base/device/Services.h"
#include "pool/core/Neighbours.h"
#include "pool/core/Values.h"
#include "pool/DataPoolManager.h"
#include "records/master/MasterConstants.h"
#include "records/master/MasterData.h"
#include "records/replies/QuestRecords.h"

namespace game {
namespace {

// The numbers are read before the start and passed by value, so both scores come from the same
// moment. A value below 1 isn't sent.
Routine<> sendScores(GamesAccount& games, int32_t level, int32_t characters) {
    if (level >= 1)
        co_await games.LeaderboardSendScore(ServiceReports::LEADERBOARD_ID_PLAYERLEVEL(), level);
    if (characters >= 1)
        co_await games.LeaderboardSendScore(ServiceReports::LEADERBOARD_ID_VESSAMORCOUNT(),
                                            characters);
}

// Takes the ids by value, because the list must outlive the caller across each co_await; a
// reference could dangle.
Routine<> sendAchievements(GamesAccount& games, std::vector<std::string> ids) {
    for (const std::string& id : ids) co_await games.AchievementUnlock(id, 100);
}

}  // namespace

const std::string& ServiceReports::LEADERBOARD_ID_PLAYERLEVEL() {
    return BuildSettings::get().leaderboards.playerLevel;
}
const std::string& ServiceReports::LEADERBOARD_ID_VESSAMORCOUNT() {
    return BuildSettings::get().leaderboards.characterCount;
}

void ServiceReports::SendLeaderboard() {
    if (auto* games = Connected<GamesAccount>::find()) {
        start(mReports, sendScores(*games, all().getPlayerLevel(), all().getVessamorCount()));
    }
}

void ServiceReports::SendAchivementList(std::vector<std::string> ids) {
    if (auto* games = Connected<GamesAccount>::find()) {
        start(mReports, sendAchievements(*games, std::move(ids)));
    }
}

// Nothing here remembers what was sent, so each send repeats all bosses beaten so far.
std::vector<std::string> ServiceReports::clearedBossAchievements() const {
    std::vector<std::string> ids;
    for (const auto& row : getSDPoolAll().googleplay_achivement) {
        if (row.googleplay_accumulate !=
            googleplay_achivement_googleplay_accumulate_DEF::BOSS_WIN) {
            continue;
        }
        const data::info_stage_list* stage = all().getStageData(row.check_id);
        // A stage without a record counts as not cleared.
        if (stage && stage->boss_cleared > 0) ids.push_back(row.achivement_id);
    }
    return ids;
}

int32_t ServiceReports::checkClearAchivement_BossWinCount() const {
    return static_cast<int32_t>(clearedBossAchievements().size());
}

void ServiceReports::checkClearAchivement_BossWin() {
    SendAchivementList(clearedBossAchievements());
}

bool ServiceReports::CheckAdjustGuildJoinCheckNeed(const std::vector<std::string>& idlist) const {
    // One matching mission is enough, and its goal must be exactly 1; ids without a mission row
    // are passed over.
    return std::ranges::any_of(idlist, [&](const std::string& id) {
        const data::SD_Mission* mission = all().getSDMissionData(toNumber(id));
        return mission && mission->accumulate == mission_accumulate_DEF::UNION_IN &&
               mission->goal == 1;
    });
}

void ServiceReports::track(const std::string& token) const {
    // Without platform services the event is dropped silently and not kept for later.
    if (platformServices()) platformServices()->tracking.track({token});
}

void ServiceReports::callAdjustGuildJoin() const {
    track(AppDefine::ADJUST_ID_GUILDJOINFIRST());
}
void ServiceReports::callAdjustFirstVipLevel() const {
    track(AppDefine::ADJUST_ID_VIP0TO1());
}

}  // namespace game
