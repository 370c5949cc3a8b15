/*
 * Holds two records of one battle, its start and its end, and the raid data that comes with the
 * end. The getters read through to the records, so the references, pointers and spans they give
 * own nothing. Reset() lets go of the records, and routines that still read them have to be ended
 * first.
 */
#pragma once

#include <memory>
#include <span>
#include <string>
#include <vector>

#include "records/replies/BattleRecords.h"
#include "records/replies/ResponseBody.h"

namespace game {

// One line of what a battle has brought: something kept, or sold at once.
struct RewardItemData {
    enum SellPattern { None, Coin, Material };
    explicit RewardItemData(const data::info_pass_item& item);

    std::string ItemId;
    // Compared with SellPattern. A number beyond its three leaves both values below at -1.
    int32_t sellPattern = None;
    // -1 where it doesn't apply; one of the two is set at most.
    int32_t sellPrice = -1, ItemCount = -1;
};

// What the server has said of the present battle, at its start and at its end. What it hasn't said
// is 0, null or empty. Whatever is given out lasts until the next battle.
class ResponceLog {
public:
    // Takes a share of the reply's record, which therefore outlives the reply.
    void Initialize_BattleStart(const data::responses_battle& battle);
    void Initialize_BattleEnd(const data::responsebody& reply);
    void Reset() { *this = {}; }

    // --- the start ---
    int64_t GetBattleStartTime() const { return started().start_time; }
    int32_t GetBattleSecond() const { return started().battle_second; }
    int32_t GetWaitTime() const { return started().next_battle_wait; }
    // Null before the start has come, and also when the start has no stage.
    const data::result_stage* GetStage() const;
    int32_t GetBackGroundId() const;  // never 0
    std::span<const int32_t> GetEnemyEquipData() const;
    std::span<const std::string> GetBattleEnemyEquipId() const;
    const std::vector<data::result_teams>& GetAllTeams() const { return started().teams; }
    const data::result_teams& GetTeams(int team) const;
    const std::vector<data::result_team_agents>& GetCharacters(int team) const {
        return GetTeams(team).agents;
    }
    const data::result_team_agents& GetCharacter(int team, int slot) const;
    // Null before the start, but an empty list if the start has come without steps.
    const std::vector<data::result_process>* GetProcess() const;
    // Also false before the start has come, so false alone doesn't mean a loss.
    bool CurrentBattleIsWin() const { return started().is_win == 1; }
    int32_t GetBattleCenterCharacterId() const;
    const data::end_estimate& GetResultEstimate() const { return started().estimate; }
    // As the start told it; GetEndPlayerStatus() reads the record of the end.
    const data::end_status& GetPlayerStatus() const { return started().status; }
    const std::vector<data::end_agents>& GetCharactersStatus() const { return started().agents; }
    const data::end_agents& GetCharacterStatus(int index) const;

    // --- the end ---
    bool hasEnded() const { return battleEnd != nullptr; }
    // Null until the end has come, and for an end without a reward.
    const data::end_reward* GetRewards() const;
    const data::end_reward* GetEnd_Rewards() const { return GetRewards(); }
    std::span<const data::info_pass_item> GetRewardItems() const;
    int32_t GetIsWin() const { return ended().is_win; }
    const data::end_status& GetEndPlayerStatus() const { return ended().status; }
    const std::vector<data::end_agents>& GetEndCharacterStatus() const { return ended().agents; }
    const data::end_agents& GetEndCharacterStatus(int index) const;
    const data::end_estimate& GetEndResultEstimate() const { return ended().estimate; }
    // A share, unlike the other getters' results: whoever keeps it may read it after Reset(), as
    // the battle loop does with a raid it has found.
    std::shared_ptr<const data::marshaling> GetRaidData() const { return raidinfo; }
    bool IsDiscoverRaidBoss() const;

private:
    const data::battle_result& started() const;
    const data::battle_end& ended() const;

    std::shared_ptr<const data::battle_result> battleResult;
    std::shared_ptr<const data::battle_end> battleEnd;
    std::shared_ptr<const data::marshaling> raidinfo;
};

}  // namespace game
