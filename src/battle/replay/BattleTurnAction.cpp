/*
 * Plays the replay's records one at a time and asks the server for the battle and its result. A
 * record's phase number, counted from 1, picks an entry of basePhase; that phase then runs start,
 * update and end, and an exception from the first two is logged instead of passed on. Initialize
 * has to come first, since with an empty list every number is refused. The connection routines
 * keep no state here and loop until a battle has come.
 */
#include "battle/replay/BattleTurnAction.h"

#include "battle/BattleManager.h"
#include "battle/replay/BattleCommon.h"
#include "battle/replay/Phases.h"
#include "engine/core/Log.h"

namespace game {
namespace {

constexpr double kAskAgainAfter = 30;  // seconds

// Who comes to watch meanwhile has to learn why there is nothing to see.
Routine<> waitToAskAgain() {
    const BattleManager& battle = BattleManager::Instance();
    co_await until([&battle] { return battle.isWatched() || battle.hasBookedApart(); },
                   kAskAgainAfter);
}

}  // namespace

// The order is the numbering: a record of phase 7 gets the seventh entry, the gathering. A phase
// put in between would shift all that follow.
void BattleTurnAction::Initialize() {
    if (!basePhase.empty()) return;
    basePhase.push_back(std::make_unique<BattleStartPhase>());
    basePhase.push_back(std::make_unique<BattleTurnStartPhase>());
    basePhase.push_back(std::make_unique<BattleTurnPreActionPhase>());
    basePhase.push_back(std::make_unique<BattleTurnActionPhase>());
    basePhase.push_back(std::make_unique<BattleTurnAfterActionPhase>());
    basePhase.push_back(std::make_unique<BattleTeamActionPhase>());
    basePhase.push_back(std::make_unique<BattleTurnTraficGatherPhase>());
    basePhase.push_back(std::make_unique<BattleTurnEndPhase>());
    basePhase.push_back(std::make_unique<BattleFinishPhase>());
}

BasePhase& BattleTurnAction::GetCurrentPhase(int64_t index) const {
    if (index < 0 || index >= std::ssize(basePhase))
        throw BadRecord(text("there is no phase ", index + 1));
    return *basePhase[index];
}

Routine<> BattleTurnAction::BattleTurnTask(const ResponceLog& log,
                                           const data::result_process& record) {
    co_await frames(1);
    co_await BattleTutolialTask(log, record);
}

Routine<> BattleTurnAction::BattleTutolialTask(const ResponceLog& log,
                                               const data::result_process& record) {
    if (!BasePhase::IsGetInstance()) co_return;
    BasePhase* phase = nullptr;
    try {
        // Phase 0 becomes -1 and phase 10 becomes 9, and both are refused. Widening first keeps
        // the subtraction from overflowing.
        phase = &GetCurrentPhase(int64_t{record.phase} - 1);
        phase->PhaseStart();
        co_await phase->PhaseUpdate(log, record);
    } catch (const std::exception& error) {
        logWarning("a record of the battle is passed over: ", error.what());
    }
    // Null when no phase was found. Otherwise the end runs even after a failed start or update, so
    // what a phase resets there is reset after a bad record, too.
    if (phase) phase->PhaseEnd();
}

// --- the server ---

Routine<> BattleTurnAction::CanBattleLogConnection(BattleLogManager& logs, BattleStackData type) {
    BattleManager& battle = BattleManager::Instance();
    bool hasBegun = co_await logs.GetBattleLogAsync(type, battle.GetRequest());
    while (!hasBegun) {
        battle.OnErrorBattleTypeNormalSet();
        hasBegun = co_await logs.GetBattleLogAsync(BattleStackData::Normal, battle.GetRequest());
        if (hasBegun) break;
        battle.noteFailure();  // an answer without a battle is one, too
        co_await waitToAskAgain();
        // Without a reservation the loop asks for a normal battle again. With one, its type is
        // asked for first, and a failure there leads back to the normal one.
        if (!battle.hasBookedApart()) continue;
        battle.takeReservation();
        hasBegun = co_await logs.GetBattleLogAsync(battle.GetCurrentType(), battle.GetRequest());
    }
}

Routine<> BattleTurnAction::TutorialBattleLogConnection(BattleLogManager& logs) {
    while (!co_await logs.GetTutorialBattleLogAsync()) co_await seconds(kAskAgainAfter);
}

Routine<bool> BattleTurnAction::BattleFinish(BattleLogManager& logs, BattleStackData type) {
    return logs.GetButtleResultResponse(type, BattleManager::Instance().GetRequest());
}

}  // namespace game
