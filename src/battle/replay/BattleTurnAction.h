#pragma once

#include <memory>
#include <vector>

#include "battle/exchange/BattleLogManager.h"
#include "battle/replay/BasePhase.h"

namespace game {

// Fetches a battle, hands each of its records to the phase that it names, and has the battle ended.
class BattleTurnAction {
public:
    void Initialize();  // makes the phases, once
    BasePhase& GetCurrentPhase(int64_t index) const;

    // Each plays one record. One that fails is logged and counts as played.
    Routine<> BattleTurnTask(const ResponceLog& log, const data::result_process& record);
    Routine<> BattleTutolialTask(const ResponceLog& log, const data::result_process& record);

    // These don't end before there is a battle. In place of one that can't be had comes a normal
    // one.
    static Routine<> CanBattleLogConnection(BattleLogManager& logs, BattleStackData type);
    static Routine<> TutorialBattleLogConnection(BattleLogManager& logs);
    // False: there was no answer, and the server settles the battle at the next start.
    static Routine<bool> BattleFinish(BattleLogManager& logs, BattleStackData type);

private:
    std::vector<std::unique_ptr<BasePhase>> basePhase;
};

}  // namespace game
