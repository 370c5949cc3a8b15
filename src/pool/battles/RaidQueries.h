#pragma once

#include <cstdint>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "pool/core/PoolCore.h"

namespace game {

// Raid bosses, and what they bring.
class RaidQueries : public virtual PoolCore {
public:
    enum class RaidState { Alive, TimeOver, Dead };
    struct RaidBossInfoParam {
        std::string bossID;      // the id of the raid
        std::string bossDataID;  // the master id of the boss
        std::string name = "-";
        int32_t level = 1;
        int64_t curerntHP = 0, maxHP = 0;
        std::string findPlayerID, findPlayerName;
        int32_t shareAreaType = 0;           // 1 guild, 2 everyone
        int64_t TimeStart = 0, TimeEnd = 0;  // as getNowUnixTick() counts
        bool isJoin = false;
        RaidState State = RaidState::Alive;
        int32_t BattleCount = 0;
        int32_t AssistWith = 0;  // who asked for help: 0 nobody, 1 a guild member, 2 someone else
        int64_t TimeAssist = 0;  // Unix seconds
        int32_t CharaId = 0;
    };
    enum class RaidRewardType { None, Attack, Defeat, Discovery, Ranking };
    struct RaidReward {
        RaidRewardType Type = RaidRewardType::None;
        int32_t Id = 0, Num = 0;
        int32_t RankMin = 0, RankMax = 0;  // of Ranking
        bool operator==(const RaidReward&) const = default;
    };

    // The raids that the player can see: as last asked for, or as a screen that knows better has
    // set them.
    const std::vector<std::shared_ptr<data::info>>& CurrentRaidInfo() const;
    std::shared_ptr<data::info> getRaidInfo(const std::string& raidId) const;  // null: none
    void setCurrentRaidInfo(std::vector<std::shared_ptr<data::info>> raids);
    void addFoundRaid(const data::marshaling& found);  // by a live, which sends no new list
    bool isRaidOver(const data::raidrec& raid) const;  // whatever it was when the server told of it
    enum RAIDTOP_TAB {
        RAIDTOP_TAB_INIT = -1,
        RAIDTOP_TAB_NOJOIN,
        RAIDTOP_TAB_JOIN,
        RAIDTOP_TAB_FINISHED
    };
    // RAIDTOP_TAB_INIT stands for all of them or, with an id, for that raid.
    std::vector<RaidBossInfoParam> getRaidBossInfoListWithFilter(
        RAIDTOP_TAB filter, const std::string& raid_id = "") const;
    static bool isRaidBossDefeated(const RaidBossInfoParam& infodata);  // or gone
    static std::string getRaidBossImageGraphicURLBybossID(const std::string& bossID);

    // --- the raid that a reply has told of by itself ---
    std::shared_ptr<data::responses_raid> GetRaid() const { return getPoolResult().raidboss; }
    bool IsDiscoveryRaioBoss() const { return GetRaid() != nullptr; }

    // --- the raid that the player is about to join ---
    std::optional<RaidBossInfoParam> getRaidBossInfoForSyutugekiReady() const;
    std::string getRaidBossID() const;  // "null" without one
    std::vector<RaidReward> GetListRewardInMarshaling() const;
};

}  // namespace game
