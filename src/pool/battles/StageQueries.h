#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"
#include "pool/player/PlayerQueries.h"

namespace game {
namespace data {
struct end_estimate;
struct info_area_list;
struct info_pass;
struct info_pass_item;
struct info_stage_list;
struct result_pass;
struct SD_Area;
struct SD_Map;
}  // namespace data

// The quest map, the endless battle, challenges of its bosses and fast quests.
class StageQueries : public virtual PoolCore {
public:
    // --- areas and stages ---
    struct StageData {
        const data::SD_Map* sdMapData = nullptr;
        bool isOpen = false;
        bool isClear = false;
        bool isDestroy = false;   // the boss has been beaten
        bool isSelected = false;  // the endless battle is here
        int32_t countDown = 0;    // battles to win before the boss comes
        std::string assetID;      // the icon of the boss's landmark
        bool operator==(const StageData&) const = default;
    };
    struct AreaData {
        const data::SD_Area* sdAreaData = nullptr;
        bool isOpen = false;
        bool isSelected = false;
        bool operator==(const AreaData&) const = default;
    };
    struct StageDropData {
        ITEMICONDATA iconData;
        int32_t itemNum = 1;
    };
    std::vector<AreaData> getAreaDataList() const;
    std::vector<StageData> getStageDataList(int32_t areaId) const;
    std::vector<StageDropData> getStageDropDataList(int32_t stageId) const;

    // Where the endless battle stands; null before it is known.
    std::shared_ptr<data::battlerec> getBattleData() const;
    // How the player stands with a stage or an area; null for one that the server hasn't told of.
    const data::info_stage_list* getStageData(int32_t stageId) const;
    const data::info_area_list* getAreaData(int32_t areaId) const;
    const data::SD_Map* getSDMapData(int32_t stageId) const;
    const data::SD_Area* getSDAreaData(int32_t areaId) const;
    int32_t getAreaIdByStageId(int32_t stageId) const;  // 0 for no stage
    int32_t getCurrentAreaId() const;
    int32_t getAreaStageCount() const;  // of all areas together; -1 before it is known
    std::string getStageName(int32_t stageId) const;
    std::string getStageTitle(int32_t stageId) const;
    std::string getBossName(int32_t stageId) const;

    // --- who waits there ---
    enum class RESIDENTS_TREND { NONE, AGR, IND, COM };
    RESIDENTS_TREND getEnemyUnitResidentsTrend(int32_t stageId) const;
    int64_t getEnemyUnitTotalPower(int32_t stageId) const;  // of the boss and its team
    int64_t getBattleEnemyTotalPower(int32_t enemyId) const;
    std::string getBossEnemyLandmarkAssetID(int32_t enemyId) const;
    std::string getEnemyName() const;  // of the present battle
    int32_t getEnemyRank() const;      // its level, or -1
    std::string getSkillName(int32_t skillId) const;

    // --- how the endless battle is expected to go on; -1 before it is known ---
    const data::end_estimate* GetBattleEstimate() const;
    int32_t getNextStageId() const;
    int32_t getLoginProgressBattleStage() const { return getNextStageId(); }
    // That one, unless the stage list has only others open: then the present one, or the last.
    int32_t getOpenStageId(int32_t stageId) const;
    int32_t GetAfterNextLevelUpSecond() const;
    int32_t GetEquipPer() const;
    int32_t GetExpAverage() const;
    int32_t GetMedalAverage() const;
    int32_t GetBattleAverageMin() const;  // battles an hour
    int32_t GetBattleAverageTime() const;
    DateTime GetEstimateFinishBattle() const;  // of the present one; long ago when there is none
    // Seconds until the next battle, which is to come so long after the present one's end.
    double getWaitTimeUntilNextBattle(double waitTime) const;

    // --- battles fought while the player was away, or in a bullet live ---
    // They add up until she has read of them.
    void addLeftedResult(const data::result_pass& result);
    void resetLeftedResult();       // for the dialog: she has
    void showLeftedResult() const;  // one that is open already shows what has been added

    int32_t getLeftedResultBattleCount() const;
    std::string getLeftedResultLeftTime() const;
    std::string getLeftedResultAverageTime() const;
    std::string getLeftedResultWinLoseCount() const;
    std::string getLeftedResultUseQuestName() const;
    int32_t getLeftedResultGetEXP() const;
    int32_t getLeftedResultGetMoney() const;
    const std::vector<data::info_pass_item>& getLeftedResultGetItemAll() const;
    // The buildings among them.
    std::vector<data::info_pass_item> getLeftedResultGetItemRarity(int32_t rarity) const;

    // --- challenges of the present stage's boss ---
    int32_t getBossChallengeNeedCount() const;  // battles to win first
    int32_t getBossChallengeProgress();         // those won; 10 at most, in the pool as well
    bool isBossFirstChallenge() const;          // the first victory is there already
    int64_t getBossChallengeTime() const;       // seconds until the boss comes; 0: nobody knows
    const std::vector<data::info_pass_item>& GetBossdropItemDatas() const;  // won with the last one
    void ResultBossChallengeDialog(int32_t stageId) const;  // shows how it has ended

    // --- today's challenges ---
    int32_t getBossChallengeRightsNum() const;
    int32_t getBossChallengeFreeRightsNum() const;     // -1 before it is known
    int32_t getBossChallengeChargingRightNum() const;  // to be paid for; -1 before it is known
    int32_t getNextBossChallengePrice() const;
    int32_t getChallengeRightsPurchaseLimit() const;  // so many more can be bought
    int64_t getPriceByPurchaseChallengeRights(int32_t addNum) const;
    int32_t getBossChallengeTicketItemId() const;  // -1: there is no such item
    std::string getBossChallengeTicketItemName() const;
    int32_t getHaveBossChallengeTicketsNum() const;
    // To have several challenges fought at once; nothing when no VIP level brings that.
    std::optional<int32_t> getVipLevelForAvailableBulkChallenge() const;
    bool isAvailableBulkChallenge() const;

    // --- fast quests: some time of the endless battle at once; -1 before it is known ---
    int32_t GetFastQuestTime() const;  // seconds
    int32_t GetUsePayingStone() const;
    int32_t GetCurrentFastQuestExcutedCount() const;
    int32_t GetLeftFreeFastQuestExcuteCount() const;    // 0 before it is known
    int32_t GetLeftChargeFastQuestExcuteCount() const;  // to be paid for; 0 before it is known

    // --- seconds until an event; 0: none is to come ---
    int64_t getRaidBattleNextStartTime() const;
    int64_t getWorldLiveNextStartTime() const;  // every evening

    void forgetPlayer() { resetLeftedResult(); }

private:
    const data::info_pass& leftedLog() const;

    std::shared_ptr<const data::result_pass> mLeftedResult;  // null: there is nothing to read
};

}  // namespace game
