/*
 * Keeps the server's records of one battle and answers questions about them, even before they have
 * come. started() and ended() put an empty record in place of a missing one, so the getters built
 * on them needn't check for it. The two Initialize methods fill the start and the end at different
 * times.
 */
#include "battle/exchange/ResponceLog.h"

#include <algorithm>

#include "battle/replay/BattleCommon.h"
#include "engine/core/Log.h"
#include "pool/core/Values.h"
#include "records/replies/RaidRecords.h"

namespace game {

RewardItemData::RewardItemData(const data::info_pass_item& item)
    : ItemId(item.item_id), sellPattern(item.is_change_coin) {
    // The pattern decides what the number means. With None, 3 is a count and sellPrice stays -1;
    // with Coin or Material, 3 is a price and ItemCount stays -1.
    if (sellPattern == None) ItemCount = item.num;
    if (sellPattern == Coin || sellPattern == Material) sellPrice = item.num;
}

void ResponceLog::Initialize_BattleStart(const data::responses_battle& battle) {
    // A reply without a start leaves the record that is already held.
    if (battle.start) battleResult = battle.start;
}

void ResponceLog::Initialize_BattleEnd(const data::responsebody& reply) {
    if (!reply.battle) return;
    if (reply.battle->end) battleEnd = reply.battle->end;
    // Replaced even by null, so a raid from an earlier reply can't be taken for one found now.
    raidinfo = reply.marshaling;
}

// --- the start ---

const data::battle_result& ResponceLog::started() const {
    // Static, because callers keep references into it after this returns.
    static const data::battle_result none;
    return battleResult ? *battleResult : none;
}

const data::result_stage* ResponceLog::GetStage() const {
    return started().stage ? &*started().stage : nullptr;
}

int32_t ResponceLog::GetBackGroundId() const {
    const data::result_stage* stage = GetStage();
    if (stage && stage->gra_id != 0) return stage->gra_id;
    engine::logError(stage ? "background-id is 0;0 is no Exist" : "stage data is null");
    // A missing stage and a background of 0 are both logged, and 1 is shown in their place.
    return 1;
}

std::span<const int32_t> ResponceLog::GetEnemyEquipData() const {
    if (!GetStage()) return {};
    return GetStage()->enemy_equip;
}

std::span<const std::string> ResponceLog::GetBattleEnemyEquipId() const {
    if (!GetStage()) return {};
    return GetStage()->enemy_equip_icon;
}

const data::result_teams& ResponceLog::GetTeams(int team) const {
    return valueAt(GetAllTeams(), team);
}

const data::result_team_agents& ResponceLog::GetCharacter(int team, int slot) const {
    return valueAt(GetCharacters(team), slot);
}

const std::vector<data::result_process>* ResponceLog::GetProcess() const {
    return battleResult ? &battleResult->process : nullptr;
}

int32_t ResponceLog::GetBattleCenterCharacterId() const {
    constexpr BattlePosition kCenter{BattleCommon::PLAYER, 2};
    const auto& dancers = GetCharacters(kCenter.team);
    auto found = std::ranges::find(dancers, kCenter.id(), &data::result_team_agents::position_id);
    // Found by position, not by order in the list; 0 if nobody stands there.
    return found == dancers.end() ? 0 : found->chara_id;
}

const data::end_agents& ResponceLog::GetCharacterStatus(int index) const {
    return valueAt(GetCharactersStatus(), index);
}

// --- the end ---

const data::battle_end& ResponceLog::ended() const {
    static const data::battle_end none;
    return battleEnd ? *battleEnd : none;
}

const data::end_reward* ResponceLog::GetRewards() const {
    return ended().reward ? &*ended().reward : nullptr;
}

std::span<const data::info_pass_item> ResponceLog::GetRewardItems() const {
    if (!GetRewards()) return {};
    return GetRewards()->item;
}

const data::end_agents& ResponceLog::GetEndCharacterStatus(int index) const {
    return valueAt(GetEndCharacterStatus(), index);
}

bool ResponceLog::IsDiscoverRaidBoss() const {
    // Raid data may come without a raid, or with one that has no id. Neither is a discovery.
    return raidinfo && raidinfo->raid && !raidinfo->raid->raid_id.empty();
}

}  // namespace game
