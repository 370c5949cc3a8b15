#pragma once

#include <cstdint>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"
#include "records/replies/RewardRecords.h"

namespace game {
namespace data {
struct SD_Dailyreward;
struct SD_Mission;
}  // namespace data

// Missions, the daily reward, and the pages that they lead to.
class MissionQueries : public virtual PoolCore {
public:
    // --- missions; a tab is a mission_tab_DEF ---
    enum MISSION_STATE : int32_t { NOT_ACHIEVED, ACHIEVEMENT, RECEIVED };
    struct dataDummy_MissionData {
        int32_t missionId = 0;
        std::string name, detail;  // detail: what there is to do
        int32_t rewardId = 0;      // by which the reward is asked for: the mission's id
        int32_t graId = 0;         // the item whose icon is shown
        int32_t rewardItemID = 0, rewardNum = 0;
        std::string rewardName;
        int32_t progressCurrent = 0, progressMax = 0;
        int32_t state = 0;   // a MISSION_STATE; -1 is also one that isn't achieved
        int32_t pageID = 0;  // where the player can get on with it, for TransitionPage()
    };
    // Those whose reward waits first, those received last.
    std::vector<dataDummy_MissionData> getMissionDataList(int32_t tab) const;
    bool isMissionTabEnable(int32_t tab) const { return !getMissionDataList(tab).empty(); }
    // All whose reward waits, as the call that receives them wants them.
    std::vector<std::string> getMissionRewardReceiveAllIds(int32_t tab) const;
    bool checkMissionStateClear(int32_t missionId) const;         // true as well for 0, no mission
    bool checkMissionStateRewardGetted(int32_t missionId) const;  // likewise
    // It leads to a page that isn't open to the player yet.
    bool checkMissionUnlockLevel(const data::SD_Mission& mission) const;
    // What the last call brought; all of an item together, the most precious first.
    std::vector<data::anyreward> getMissionReceiveItemDataAll() const;

    // --- the mission that counts the day's others; null and empty when there is none ---
    const data::mission_progress* getDailyMissionProgressData() const;
    std::string getDailyMissionClearCountTitleText() const;
    std::string getDailyMissionClearCountText() const;

    // --- the calendar of the daily reward, and the character on it ---
    enum DAILYREWARD_STATE { NOT_GOT = 1, GETNOW, GOT };
    struct dataDummy_DailyRewardCellData {
        int32_t rewardItemID = 0, rewardNum = 0;
        int32_t dayNum = 0;  // from 1
        DAILYREWARD_STATE isGot = NOT_GOT;
    };
    struct dataDummy_DailyRewardAllData {
        int32_t pickUpVessamorId = 0;
        std::string pickUpVessamorName;
        int64_t startTimeStamp = 0, endTimeStamp = 0;
        std::string timeexplain, vessamorgetexplain;
        std::vector<dataDummy_DailyRewardCellData> rewards;
    };
    dataDummy_DailyRewardAllData getDailyRewardAllData() const;
    const data::SD_Dailyreward* getCurrentDailyRewardData() const;  // null when there is none
    static std::string getDailyMissionPeriodText(const data::SD_Dailyreward* row);
    static int32_t getDailyMissionVessamorID(
        const data::SD_Dailyreward* row);  // else the first girl
    // Her icon; and a character's picture in which she stands. Empty without master data on her.
    std::string getDailyMissionVessamorGraPath(const data::SD_Dailyreward* row) const;
    std::string getDailyMissionVessamorGraPath(int32_t characterId) const;

    // Goes to a mission_transition_page_DEF.
    void TransitionPage(int32_t page) const;
};

}  // namespace game
