/*
 * Plays single records of a battle's log on the field: skills, performances and what follows them.
 * A performance checks its record, animates the unit, adds up the points, moves the bars and only
 * then the crowd, whose shares come from the totals just changed. Each PhaseUpdate is awaited to
 * its end, and the pauses at the end of a phase give the eye time before the next.
 */
#include <algorithm>

#include "battle/crowd/TraficPersonManager.h"
#include "battle/loop/BattleTimeManager.h"
#include "battle/OnField.h"
#include "battle/replay/Phases.h"
#include "battle/skills/BattleMessage.h"
#include "battle/skills/BattleSkillTool.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/field/BattleSound.h"
#include "battle_view/field/Spotlight.h"
#include "battle_view/hud/BattleUIManager.h"
#include "pool/core/Values.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

// --- a skill ---

Routine<> BattleTurnPreActionPhase::PhaseUpdate(const ResponceLog&,
                                                const data::result_process& record) {
    accept(record, {"skill_agent"});
    co_await stepEach(BattleSkillTool::TurnActionSkillAgent(GetCharacterManager(), record));
}

// --- a performance ---

Routine<> BattleTurnActionPhase::PhaseUpdate(const ResponceLog&,
                                             const data::result_process& record) {
    accept(record, {"attack_agent"});
    co_await AttackAgentTask(record);
}

Routine<> BattleTurnActionPhase::AttackAgentTask(const data::result_process& record) {
    BattleUIManager& hud = GetBattleUIManager();
    CharacterUnit& unit = GetCharacterManager().actorAt(record.position_id);
    BattlePosition position = BattlePosition::of(record.position_id);
    // gdp_bar is indexed by team below, so a short one has to be stopped before anything is shown.
    needBothTeams(record.gdp_bar, "gdp_bar");
    if (!record.performance) throw BadRecord("no performance");
    const data::result_process_performance& performance = *record.performance;
    // Comes after the check for a performance, since CheckExcuteNormalAttack reads through it
    // without asking.
    if (CheckExcuteNormalAttack(unit, record)) perform(unit);
    // Cleared once it has been read, so a skill holds back the animation of one performance, not
    // of later ones.
    unit.IsSkill = false;

    Elements scores = elementsOf(performance.point);
    // Special points join one element: with type commerce, 20 commercial and 5 special points make
    // 25. A type other than the two named, an empty one included, counts as Farming.
    int32_t& special = scores[performance.special_type == "industry"   ? CommonEnum::Industry
                              : performance.special_type == "commerce" ? CommonEnum::Commercial
                                                                       : CommonEnum::Farming];
    special = saturated(int64_t{special} + performance.point.special);
    BattleMessage::BattleLogMessage(
        BattleMessage::MESSAGETYPE::NormalPerformance,
        {record.turn, unit.GetCharacterName(), scores[0], scores[1], scores[2]});
    for (int team = 0; team < BattleCommon::MAX_PLAYER; ++team) {
        if (hud.GetCurrentHp(team) != record.gdp_bar[team])
            hud.ChangeSliderMove(team, record.gdp_bar[team]);
    }
    // Has to end before the shares are worked out, as they use the values it changes.
    co_await hud.ChangeBaseElementPoint(position.team, scores);

    std::array<float, BattleCommon::MAX_ELEMENT_COUNT> shares;  // the player's
    for (size_t i = 0; i < shares.size(); ++i) {
        auto all = static_cast<float>(hud.GetCurrentTotalValue()[i]);
        // 30 of 120 gives 0.25. With a total of 0 there is no share, and NAN says so; 0 would mean
        // that the player has none of the points there are.
        shares[i] =
            all == 0 ? NAN
                     : static_cast<float>(hud.GetBaseElementPoint(BattleCommon::PLAYER)[i]) / all;
    }
    co_await GetTraficManager().UpdateTraficPersonMovement(shares, position.slot);
    co_await seconds(0.5);
    co_await frames(1);
}

bool BattleTurnActionPhase::CheckExcuteNormalAttack(const CharacterUnit& unit,
                                                    const data::result_process& record) {
    return TutorialCityManager::Instance().isTutorial() ||
           (!unit.IsSkill && record.performance->is_debuff == BattleCommon::FALSE);
}

void BattleTurnActionPhase::perform(CharacterUnit& unit) {
    // With a clock that has just been stopped she would stand for ever, and her next skill with
    // her.
    unit.ChangeAnimationTimeScale(std::max(GetBattleTimeManager().GetBattleSpeed(), 1.f));
    // On another screen there's neither animation nor voice, but the time scale above is set all
    // the same.
    if (!ScreenManager::Instance().CheckIsCurrentScreen(ScreenName::Quest)) return;
    // Id 12 takes the first branch; 1014, or an id written as 0000, the second.
    if (unit.GetSkeletonID() <= 999 && unit.GetSkeletonIdToString() != "0000") {
        unit.ChangeAnimation(0, "12_0000_0030", false);
        BattleSound::BattlePerformanceVoice(unit.GetSkeletonID(), unit.GetSkinId());
    } else {
        unit.ChangeAnimation(0, "12_0000_0150", false);
        PlayEnemyVoice(unit.GetSkeletonID());
    }
    field<Spotlight>().follow(unit);
}

void BattleTurnActionPhase::PlayEnemyVoice(int skeletonId) {
    constexpr struct {
        int first, last;
        SOUND_SE_NUM voice;  // of the first
    } kVoices[] = {{1014, 1031, SOUND_SE_NUM::BATTLE_VOICE_KARA_MARI},
                   {1039, 1041, SOUND_SE_NUM::BATTLE_VOICE_TWINTERIGUN}};
    for (auto [first, last, voice] : kVoices) {
        // Each range counts on from its first voice, so 1016 plays the one 2 after
        // BATTLE_VOICE_KARA_MARI. The enum's order has to match the ids; an id outside both ranges
        // stays silent.
        if (skeletonId >= first && skeletonId <= last)
            BattleSound::PlayOneShotSE(SOUND_SE_NUM{static_cast<int>(voice) + skeletonId - first});
    }
}

// --- after them ---

Routine<> BattleTurnAfterActionPhase::PhaseUpdate(const ResponceLog&, const data::result_process&) {
    co_await frames(1);
}

Routine<> BattleTeamActionPhase::PhaseUpdate(const ResponceLog&,
                                             const data::result_process& record) {
    accept(record, {"attack_team", "skill_turn_less"});
    for (int team = 0; team < BattleCommon::MAX_PLAYER && record.action == "skill_turn_less";
         ++team) {
        for (CharacterUnit* unit : GetCharacterManager().GetAbnormalStateUnits(team)) {
            bool goesOn = std::ranges::count(record.agent, unit->PositionID,
                                             &data::result_process_agent::position_id) > 0;
            // The record lists the units whose state goes on: with positions 2 and 5 affected and
            // only 5 listed, 2 loses its state.
            if (!goesOn) unit->SetBuffState(SkillConfigration::StateType::None);
        }
    }
    co_await frames(1);
}

}  // namespace game
