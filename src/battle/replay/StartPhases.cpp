/*
 * Plays the records that open the battle and those that open a turn. Each phase tells two kinds of
 * record apart by the action: one sets the scene, the other shows passive skills in the log and on
 * the HUD. Positions in the records become a team and a slot, which address the HUD's rows. When a
 * turn begins, the crowd is brought on in a fixed order: switched on, given its elements, then set
 * moving.
 */
#include <algorithm>

#include "battle/crowd/TraficPersonManager.h"
#include "battle/replay/Phases.h"
#include "battle/skills/BattleMessage.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/field/BattleSound.h"
#include "battle_view/hud/BattleUIManager.h"
#include "pool/battles/StageQueries.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

std::string nameOf(const data::result_passive_skill_1& skill) {
    return poolOf<StageQueries>().getSkillName(skill.skill_id);
}

}  // namespace

// --- the battle begins ---

void BattleStartPhase::PhaseStart() {
    // This comes before the action is read, so a passive_param record resets the animations as
    // well.
    GetCharacterManager().AllCharacterResetAnimation();
}

Routine<> BattleStartPhase::PhaseUpdate(const ResponceLog& log,
                                        const data::result_process& record) {
    // Any other action is taken as the opening of the battle.
    if (record.action == "passive_param") co_return PassiveAction(record);
    // The lists and the stage are tested before the HUD receives them, so a bad record leaves it
    // untouched.
    needBothTeams(record.gdp_bar, "gdp_bar");
    needBothTeams(record.visitor_capacity, "visitor_capacity");
    if (!log.GetStage()) throw BadRecord("the battle has no stage");
    GetBattleUIManager().Initialize(record, *log.GetStage());
    BattleSound::BattleStartVoice(log.GetBattleCenterCharacterId());
    BattleSound::PlayOneShotSE(SOUND_SE_NUM::BATTLESTART);
    co_await GetBattleUIManager().Play({AESetting::BattleStart});
}

void BattleStartPhase::PassiveAction(const data::result_process& record) {
    BattleUIManager& hud = GetBattleUIManager();
    for (const data::result_passive_skill& owner : record.passive_skill) {
        const CharacterUnit& unit = GetCharacterManager().actorAt(owner.position_id);
        // Position 23 becomes team 1, slot 2: both digits count from 1, the indexes from 0.
        auto [team, slot] = BattlePosition::of(owner.position_id);
        for (const data::result_passive_skill_1& skill : owner.skill_1) {
            BattleMessage::BattleLogMessage("{0}が{1}を発動\n",
                                            {unit.GetCharacterName(), nameOf(skill)});
            BattleMessage::BattleLogMessage("{0}\n", {skill.btl_log_text});
            // The row shows the owner's first skill, while the log tells of them all. The test
            // compares addresses, so the loop has to take its skills by reference; a copy would
            // never match.
            if (&skill == &owner.skill_1.front()) {
                hud.SetPassiveName(team, slot, nameOf(skill));
                hud.PassivePlayAnimation(team, slot);
            }
            // Nothing has checked gdp_bar on this path, so a list too short for the team leaves
            // the gauge's maximum alone instead of ending the record.
            bool raisesGdp = skill.state == static_cast<int>(SkillConfigration::SkillState::GDP);
            if (raisesGdp && team < std::ssize(record.gdp_bar))
                hud.ChangeMAXGDP(team, record.gdp_bar[team]);
        }
    }
}

// --- a turn begins ---

void BattleTurnStartPhase::PhaseStart() {
    // The gathering clears them, too, but a turn whose gathering was passed over still has to
    // start from zero.
    resetTotals();
}

Routine<> BattleTurnStartPhase::PhaseUpdate(const ResponceLog&,
                                            const data::result_process& record) {
    BattleUIManager& hud = GetBattleUIManager();
    // The turn is shown before the action is checked, so it changes even if the record is then
    // refused.
    hud.ChangeTurn(record.turn);
    accept(record, {"add_visitor", "passive_visitor"});
    if (record.action == "add_visitor") co_return co_await addVisitors(record);
    for (const data::result_passive_skill& owner : record.passive_skill) {
        auto [team, slot] =
            BattlePosition::of(GetCharacterManager().actorAt(owner.position_id).PositionID);
        for (const data::result_passive_skill_1& skill : owner.skill_1) {
            BattleMessage::BattleLogMessage(BattleMessage::MESSAGETYPE::Skill,
                                            {record.turn, nameOf(skill)});
            hud.SetPassiveName(team, slot, nameOf(skill));  // or the row would show the one before
            hud.PassivePlayAnimation(team, slot);
        }
    }
}

Routine<> BattleTurnStartPhase::addVisitors(const data::result_process& record) {
    for (int team = 0; team < BattleCommon::MAX_PLAYER; ++team)
        GetBattleUIManager().TurnStartReset(team);
    // The sum is made in 64 bits and then limited: 90, 80 and 60 make 230, of which 200 appear,
    // and a negative sum gives 0. The counts themselves stay as the server sent them.
    Elements counts = elementsOf(record.display_visitor);
    auto total =
        static_cast<int>(std::clamp<int64_t>(sumOf(counts), 0, BattleCommon::MAX_TRAFIC_PERSON));
    TraficPersonManager& crowd = GetTraficManager();
    co_await crowd.ChangeActivate(total);
    // Takes the same total as the activation, so the elements are dealt to as many people as were
    // switched on.
    co_await stepEach(crowd.ChangeElementTypeTraficPerson(counts, total));
    crowd.InitMove();
    BattleSound::PlayOneShotSE(SOUND_SE_NUM::BATTLE_HUMANAPP);

    TutorialCityManager& director = TutorialCityManager::Instance();
    // For other battles the turn's opening ends here. The three seconds let the crowd be seen
    // before the director speaks.
    if (!director.isBeforeTutorialNormalBattle()) co_return;
    co_await seconds(3);
    co_await director.TutorialStartBattleMessage(record.phase);
}

}  // namespace game
