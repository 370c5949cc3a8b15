/*
 * Looks up the battle's managers afresh at each call, so the phases keep no references of their
 * own between records, and holds two helpers that they share.
 */
#include "battle/replay/BasePhase.h"

#include <algorithm>

#include "battle/BattleManager.h"
#include "battle/crowd/TraficPersonManager.h"
#include "battle/OnField.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/hud/BattleUIManager.h"

namespace game {

// BattleTutolialTask asks this before it picks a phase, so the phases use the getters below
// without a test of their own.
bool BasePhase::IsGetInstance() {
    return onField<CharacterManager>() && onField<BattleUIManager>() &&
           onField<TraficPersonManager>();
}

BattleTimeManager& BasePhase::GetBattleTimeManager() {
    return BattleManager::Instance().GetTimeManager();
}

CharacterManager& BasePhase::GetCharacterManager() {
    return field<CharacterManager>();
}

BattleUIManager& BasePhase::GetBattleUIManager() {
    return field<BattleUIManager>();
}

TraficPersonManager& BasePhase::GetTraficManager() {
    return field<TraficPersonManager>();
}

// A refusal reaches BattleTutolialTask, which logs it and still calls PhaseEnd.
void BasePhase::accept(const data::result_process& record,
                       std::initializer_list<std::string_view> actions) {
    if (std::ranges::count(actions, record.action) == 0)
        throw BadRecord(record.action + "は処理として存在しないアクションです。");
}

void BasePhase::resetTotals() {
    for (int team = 0; team < BattleCommon::MAX_PLAYER; ++team)
        GetBattleUIManager().ResetTotalCount(team);
}

}  // namespace game
