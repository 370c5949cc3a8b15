#pragma once

#include "battle/replay/BasePhase.h"

// The nine phases, in the order of their numbers.
namespace game {

class CharacterUnit;

// Opens the battle, and shows the passive skills that work from the start.
class BattleStartPhase : public BasePhase {
public:
    void PhaseStart() override;
    Routine<> PhaseUpdate(const ResponceLog& log, const data::result_process& record) override;

private:
    static void PassiveAction(const data::result_process& record);
};

// Shows the turn, and lets its townspeople come.
class BattleTurnStartPhase : public BasePhase {
public:
    void PhaseStart() override;
    Routine<> PhaseUpdate(const ResponceLog& log, const data::result_process& record) override;

private:
    static Routine<> addVisitors(const data::result_process& record);
};

// A dancer's skill.
class BattleTurnPreActionPhase : public BasePhase {
public:
    Routine<> PhaseUpdate(const ResponceLog& log, const data::result_process& record) override;
};

// A dancer's performance, and the crowd that drifts towards the better side.
class BattleTurnActionPhase : public BasePhase {
public:
    Routine<> PhaseUpdate(const ResponceLog& log, const data::result_process& record) override;

private:
    static Routine<> AttackAgentTask(const data::result_process& record);
    static bool CheckExcuteNormalAttack(const CharacterUnit& unit,
                                        const data::result_process& record);
    static void perform(CharacterUnit& unit);
    static void PlayEnemyVoice(int skeletonId);
};

// A breath after an action.
class BattleTurnAfterActionPhase : public BasePhase {
public:
    Routine<> PhaseUpdate(const ResponceLog& log, const data::result_process& record) override;
};

// Ends the states whose time has run out.
class BattleTeamActionPhase : public BasePhase {
public:
    Routine<> PhaseUpdate(const ResponceLog& log, const data::result_process& record) override;
};

// The turn's climax: the townspeople take sides, and their cheers strike the other side's GDP.
class BattleTurnTraficGatherPhase : public BasePhase {
public:
    Routine<> PhaseUpdate(const ResponceLog& log, const data::result_process& record) override;
    void PhaseEnd() override;

private:
    static Routine<> TurnActionAttackResult(const data::result_process& record);
    static void BattleResultProcessLog(const data::result_process& record);
    static Routine<> BattleResult(const data::result_process& record);
    static void AttackParticle(int team, int32_t otherGdp);
    static Routine<> explainAttack(const data::result_process& record);
    static Routine<> tellOutcome(const data::result_process& record);
};

// Sends the townspeople home.
class BattleTurnEndPhase : public BasePhase {
public:
    Routine<> PhaseUpdate(const ResponceLog& log, const data::result_process& record) override;
};

// Victory or defeat.
class BattleFinishPhase : public BasePhase {
public:
    Routine<> PhaseUpdate(const ResponceLog& log, const data::result_process& record) override;

private:
    static Routine<> TurnActionBattleEnd(const ResponceLog& log,
                                         const data::result_process& record);
    static void ClearLog();
};

}  // namespace game
