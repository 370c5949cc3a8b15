#pragma once

#include <array>
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {
struct VersusResult;
namespace data {
struct periodic_rank;
struct SD_Gvg_reward;
struct SD_Pvp_point;
}  // namespace data

// Battles against other players, and between guilds.
class VersusQueries : public virtual PoolCore {
public:
    // --- the player among the others ---
    int32_t getPVPSelfStatus_Level() const;
    std::string getPVPSelfStatus_Name() const;
    std::string getPVPSelfStatus_TotalPower() const;
    int32_t getPVPSelfStatus_Rate() const;
    int32_t getPVPSelfStatus_Rank() const;
    int32_t getPVPSelfStatus_WinCount() const;
    int32_t getPVPSelfStatus_LoseCount() const;
    enum PVPTOP_TAB { PVPTOP_TAB_INIT = -1, PVPTOP_TAB_TOP, PVPTOP_TAB_SELF };
    const std::vector<data::periodic_rank>& getPvpRankingListTop() const;
    const std::vector<data::periodic_rank>& getPvpRankingListSelf() const;  // around the player
    const std::vector<data::periodic_rank>& getPvpRankingListWithFilter(PVPTOP_TAB filter) const;

    // --- battles left today ---
    int32_t getPVPRemainLiveCount() const;
    int32_t getPvPFreePlayCount() const;
    int32_t getPvPPayingPlayCount() const;
    int32_t getPvPNextPrice() const;
    int32_t getPVPRemainLiveCountAddPrice() const;
    int32_t getPvpChallengeTicketItemId() const;  // -1: there is no such item
    int32_t getHavePvpTicket() const;
    std::string getPvpOpponentUserId() const;  // whom the player has chosen

    // --- what the last battle changed; texts are empty without one ---
    bool isPVPResultWin() const;
    bool isPVPResultRankUp() const;  // or kept it with a victory
    std::string getPVPResultRankBefore() const;
    std::string getPVPResultRankAfter() const;
    std::string getPVPResultRate() const;
    VersusResult getPVPResult() const;  // all of it

    // --- points: for battles, by rank; and the shop that takes them ---
    const std::vector<data::SD_Pvp_point>& getPvpRewardList() const;
    std::string getPvpReward_ConditionText(const data::SD_Pvp_point& dat) const;
    std::string getPvpReward_PointText(int32_t point) const;
    int32_t getPVPShopPoint() const;
    const std::vector<std::shared_ptr<data::responses_exchange_shop_item>>& getPvpShopListAll()
        const;
    uint32_t getPVPShopResetTime() const;

    // --- guild against guild ---
    static constexpr std::array<int, 4> GVG_UPZONE_RANK_ARRAY{1, 2, 3, 4};
    static constexpr std::array<int, 4> GVG_DOWNZONE_RANK_ARRAY{5, 6, 7, 8};
    enum class GVG_ENTRY_STATE { NOT_ENTRY, ALREADY_ENTRY };
    enum class GVG_LEAGUE_TYPE { NONE, CHALLENGE, STAR };
    enum class GVG_PHASE_STATE {
        NOT_START,
        MATCHING,
        STANDBY,
        READY,
        BATTLE,
        INTERVAL_STANDBY,
        INTERVAL_READY,
        RESULT
    };
    enum class GVG_BATTLE_SITUATION { BALANCE, LEAD, BEHIND };
    enum class GVG_BATTLE_RESULT { NONE, LOSE, WIN };

    struct GvgInfoParam {
        int32_t id = 0;
        std::string name;
        int64_t begin = 0, end = 0;  // Unix seconds
        int32_t day = 0, round = 0;
        GVG_ENTRY_STATE entryState{};
        GVG_LEAGUE_TYPE leagueType{};
        GVG_PHASE_STATE phaseState{};
        GVG_BATTLE_SITUATION situation{};
        GVG_BATTLE_RESULT result{};
        std::shared_ptr<data::gvg_response_root> gvgRoot;  // what the server has said, if anything
    };
    struct GvgGroupInfoParam {
        std::string id{}, name{};
        int32_t num = 0;  // of members
        GVG_LEAGUE_TYPE lastLeague{}, currentLeague{};
        int32_t lastRank = 0, currentRank = 0, currentWinCount = 0;
        bool isOwn = false, isNpc = false;
    };
    struct GvgGroupRecordParam {
        int32_t day = 0;
        std::string mvpName;
        GVG_BATTLE_RESULT result{};
        GvgGroupInfoParam group;  // the opponent
    };

    static bool isGvgUpZone(GVG_LEAGUE_TYPE type, int32_t rank);
    static bool isGvgDownZone(GVG_LEAGUE_TYPE type, int32_t rank);
    // By the numbers that the master data gives leagues and tabs.
    std::vector<const data::SD_Gvg_reward*> getGvgLiveReward(int32_t league, int32_t tab) const;

    // The event itself is still to come. These show what it will look like.
    GvgInfoParam getEntryGvgInfoParam() const;
    std::array<GvgGroupInfoParam, 2> getGvgGroupInfo() const;  // the player's, and its opponent
    GVG_BATTLE_RESULT getGvgBattleResult() const { return GVG_BATTLE_RESULT::WIN; }
    int32_t getGVGCurrentMyRank() const { return 1; }
    std::vector<GvgGroupInfoParam> getGvgRankingData() const;
    std::vector<GvgGroupRecordParam> getGvgGroupRecordData() const;

private:
    GvgGroupInfoParam getOwnGroup() const;
};

}  // namespace game
