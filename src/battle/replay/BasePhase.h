#pragma once

#include <initializer_list>
#include <string_view>

#include "base/Game.h"
#include "battle/exchange/ResponceLog.h"
#include "battle/replay/BattleCommon.h"

namespace game {

class BattleTimeManager;
class BattleUIManager;
class CharacterManager;
class TraficPersonManager;

// Plays the records of one of a battle's nine phases. A record that can't be played ends its
// routine with an error, mostly a BadRecord.
class BasePhase {
public:
    virtual ~BasePhase() = default;

    virtual void PhaseStart() {}
    virtual Routine<> PhaseUpdate(const ResponceLog& log, const data::result_process& record) = 0;
    virtual void PhaseEnd() {}

    static bool IsGetInstance();  // the field is whole; until then, records are dropped

protected:
    static BattleTimeManager& GetBattleTimeManager();
    static CharacterManager& GetCharacterManager();
    static BattleUIManager& GetBattleUIManager();
    static TraficPersonManager& GetTraficManager();

    // These throw a BadRecord: for another action, and for a list without an entry for each team.
    static void accept(const data::result_process& record,
                       std::initializer_list<std::string_view> actions);
    static void needBothTeams(const auto& list, const char* name) {
        if (std::ssize(list) < BattleCommon::MAX_PLAYER)
            throw BadRecord(std::string(name) + " lacks a team");
    }
    static void resetTotals();  // of the turn's points
};

}  // namespace game
