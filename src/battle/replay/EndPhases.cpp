/*
 * Plays the end of a turn and the end of the battle. In the gathering, the townspeople walk to
 * their sides first, then the cheers start a ball and a trail for each team that has any strength,
 * and the log lines wait until the trails have landed, because the damage is read from the HUD.
 * Ball and trail run beside the phase in the replay's bag, so the phase follows them by asking the
 * HUD whether they still play. Before the tutorial's normal battle a slower, narrated course takes
 * the place of all this flying.
 */
#include <algorithm>

#include "battle/BattleManager.h"
#include "battle/crowd/TraficPersonManager.h"
#include "battle/crowd/TraficUnitAfterEffect.h"
#include "battle/OnField.h"
#include "battle/replay/Phases.h"
#include "battle/skills/BattleMessage.h"
#include "battle_view/actors/AnimationNameList.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/field/BattleSound.h"
#include "battle_view/field/EffectManager.h"
#include "battle_view/hud/BattleUIManager.h"
#include "pool/battles/StageQueries.h"
#include "pool/player/PlayerQueries.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {
namespace {

using Line = BattleMessage::MESSAGETYPE;

constexpr int PLAYER = BattleCommon::PLAYER, OTHER = BattleCommon::OTHER;
constexpr const char* kSides[] = {"自分", "相手"};
constexpr AESetting::AfterEffectName kBalls[] = {AESetting::EnergyBall_Player,
                                                 AESetting::EnergyBall_Enemy},
                                     kTrails[] = {AESetting::Trail_Player, AESetting::Trail_Enemy};

// One element is enough: sums of 0, 0 and 5 count as an attack, three zeros don't.
bool canAttack(const data::result_process& record, int team) {
    return std::ranges::max(elementsOf(record.sum_attack[team])) > 0;
}

bool isExplained() {
    return TutorialCityManager::Instance().isBeforeTutorialNormalBattle();
}

// The director has two things to say.
Routine<> explain(int32_t phase) {
    co_await TutorialCityManager::Instance().TutorialStartBattleMessage(phase);
    co_await seconds(0.5);
    co_await TutorialCityManager::Instance().TutorialStartBattleMessage(phase);
}

}  // namespace

// --- the gathering ---

Routine<> BattleTurnTraficGatherPhase::PhaseUpdate(const ResponceLog&,
                                                   const data::result_process& record) {
    // All checks come before the first line is logged, so a bad record leaves no half-played
    // attack. The later steps index these lists by team without looking. From
    // display_separate_visitor they read just the player's entry, so one entry will do there.
    accept(record, {"attack_result"});
    needBothTeams(record.sum_attack, "sum_attack");
    needBothTeams(record.gdp_bar, "gdp_bar");
    needBothTeams(record.separate_visitor, "separate_visitor");
    if (record.display_separate_visitor.empty()) throw BadRecord("nobody is said to gather");
    co_await TurnActionAttackResult(record);
    co_await frames(1);
}

// Runs after a refused record as well, so the totals don't leak into the next turn.
void BattleTurnTraficGatherPhase::PhaseEnd() {
    resetTotals();
}

Routine<> BattleTurnTraficGatherPhase::TurnActionAttackResult(const data::result_process& record) {
    BattleResultProcessLog(record);
    co_await frames(1);
    co_await BattleResult(record);
    // The walk reports its arrival through the callback, and the end of the awaited routine isn't
    // taken for it. The flag is shared so that it stays valid for as long as the callback is kept,
    // even if this routine is gone by then.
    auto hasArrived = std::make_shared<bool>();
    co_await GetTraficManager().MoveAllTraficPerson([hasArrived] { *hasArrived = true; });
    co_await until([&] { return *hasArrived; });

    auto& cheers = field<TraficUnitAfterEffect>();
    BattleSound::PlayOneShotSE(SOUND_SE_NUM::BATTLE_HUMANCHEERS);
    for (int team : {PLAYER, OTHER}) {
        // A team without strength gets neither cheers nor a ball, and the other team's gauge stays
        // as it is.
        if (!canAttack(record, team)) continue;
        team == PLAYER ? cheers.PlayPlayer() : cheers.PlayEnenmy();
        // The narrated course plays its ball itself, in explainAttack. The GDP handed over is that
        // of the team being struck.
        if (!isExplained()) AttackParticle(team, record.gdp_bar[1 - team]);
    }
    co_await frames(1);
    co_await cheers.EnemyAEReset(canAttack(record, PLAYER), canAttack(record, OTHER));
    // The conditional creates just the routine that is chosen; the other one is never started.
    co_await (isExplained() ? explainAttack(record) : tellOutcome(record));
}

// Builds the ten words that the template numbers from 0 to 9: the turn, then own value, other
// value and outcome for each element. With 120, 80, 50 against 100, 80, 70 in turn 3 they are 3,
// 120, 100, WIN, 80, 80, DRAW, 50, 70, LOSE.
void BattleTurnTraficGatherPhase::BattleResultProcessLog(const data::result_process& record) {
    Elements own = elementsOf(record.sum_attack[PLAYER]),
             other = elementsOf(record.sum_attack[OTHER]);
    std::vector<TextValue> words{record.turn};
    for (size_t i = 0; i < own.size(); ++i) {
        words.insert(words.end(), {own[i], other[i],
                                   own[i] > other[i]   ? "WIN"
                                   : own[i] < other[i] ? "LOSE"
                                                       : "DRAW"});
    }
    BattleMessage::BattleLogMessage(Line::VSPerformancePower, words);
}

Routine<> BattleTurnTraficGatherPhase::BattleResult(const data::result_process& record) {
    Elements won = elementsOf(record.display_separate_visitor[PLAYER]);
    // The enumerators serve as indexes into the array, so their values have to follow the order
    // that elementsOf uses: farming, industry, commerce.
    for (auto element : {CommonEnum::Farming, CommonEnum::Industry, CommonEnum::Commercial}) {
        GetTraficManager().SetGoalTraficPerson(element, won[element]);
        co_await frames(1);
    }
}

// The cheers gather into a ball, which flies into the other team's gauge.
void BattleTurnTraficGatherPhase::AttackParticle(int team, int32_t otherGdp) {
    // Both effects start at once, and this delay alone puts the trail behind the ball. A ball that
    // fills at another speed needs another number here.
    constexpr float kBallFills = 0.82f;  // seconds
    BattleUIManager& hud = GetBattleUIManager();
    Bag& replay = BattleManager::Instance().replay();
    // The callbacks run after this function has returned, so they hold the team and the GDP by
    // value.
    start(replay,
          hud.Play({.EffectNum = kBalls[team], .Position = TraficPersonManager::Goalpoint(team)},
                   [&hud, team] { hud.GetAfterEffectObj(kBalls[team]).SetCanvasGroup(0); }));
    start(
        replay, hud.Play({.EffectNum = kTrails[team], .Delay = kBallFills}, [&hud, team, otherGdp] {
            // The other team's trail strikes the player, so it is the player's center dancer who
            // cries out.
            if (team == OTHER) {
                int32_t center =
                    GetCharacterManager().GetCurrentBattleCenterCharacter(PLAYER).GetCharacterID();
                if (center != 0) BattleSound::BattleDamageVoice(center);
            }
            // 1 - team turns 0 into 1 and 1 into 0. The gauge moves when the trail is done, not
            // when it sets out.
            hud.ChangeSliderMove(1 - team, otherGdp);
        }));
}

// Shows the player's ball and trail alone, one after the other, with the HUD paused while the
// director talks. AttackParticle was skipped, so both gauges have to be moved here.
Routine<> BattleTurnTraficGatherPhase::explainAttack(const data::result_process& record) {
    BattleUIManager& hud = GetBattleUIManager();
    co_await hud.playToEnd(
        {.EffectNum = kBalls[PLAYER], .Position = TraficPersonManager::Goalpoint(PLAYER)});
    hud.Pause();
    co_await explain(record.phase);
    hud.Stop();
    co_await hud.playToEnd({.EffectNum = kTrails[PLAYER], .StartTime = 1});
    for (int team : {PLAYER, OTHER}) hud.ChangeSliderMove(team, record.gdp_bar[team]);
}

Routine<> BattleTurnTraficGatherPhase::tellOutcome(const data::result_process& record) {
    BattleUIManager& hud = GetBattleUIManager();
    auto isFlying = [&](int team) { return hud.GetAfterEffectObj(kTrails[team]).CheckPlay(); };
    // The hit sounds once, and just when two trails meet. With a single trail this is false from
    // the start, and the first two waits below pass at once.
    auto areBothFlying = [&] { return isFlying(PLAYER) && isFlying(OTHER); };
    // Their last fiftieth may be shorter than a frame.
    if (areBothFlying()) {
        // The end of a trail is tested along with the time, or the wait could go on after the
        // effect has stopped.
        co_await until([&] { return !areBothFlying() || hud.FeatchEffectPlayTime() > 0.98f; });
        BattleSound::PlayOneShotSE(SOUND_SE_NUM::BATTLE_HIT_GDP_BAR);
    }
    co_await until([&] { return !areBothFlying(); });
    co_await seconds(1);
    // One side may strike alone. Its damage is known when that has landed.
    co_await until([&] { return !isFlying(PLAYER) && !isFlying(OTHER); });
    for (int team : {PLAYER, OTHER}) {
        BattleMessage::BattleLogMessage(
            Line::GetHuman,
            {record.turn, kSides[team], sumOf(elementsOf(record.separate_visitor[team]))});
    }
    for (int team : {PLAYER, OTHER}) {
        // A side that took no damage gets no line.
        if (hud.GetDamage(team) == 0) continue;
        BattleMessage::BattleLogMessage(
            Line::Damege, {record.turn, kSides[team], hud.GetDamage(team), record.gdp_bar[team]});
    }
}

// --- the turn ends ---

Routine<> BattleTurnEndPhase::PhaseUpdate(const ResponceLog&, const data::result_process&) {
    // The record isn't looked at, so whatever its action is, the crowd is reset.
    co_await frames(1);
    GetTraficManager().AllTraficUnitReset();
}

// --- the battle ends ---

Routine<> BattleFinishPhase::PhaseUpdate(const ResponceLog& log,
                                         const data::result_process& record) {
    // A passive_end is valid but has nothing to show; it takes one frame.
    accept(record, {"battle_end", "passive_end"});
    if (record.action == "battle_end") co_await TurnActionBattleEnd(log, record);
    co_await frames(1);
}

Routine<> BattleFinishPhase::TurnActionBattleEnd(const ResponceLog& log,
                                                 const data::result_process& record) {
    CharacterManager& roster = GetCharacterManager();
    BattleUIManager& hud = GetBattleUIManager();
    for (int team : {PLAYER, OTHER}) {
        for (CharacterUnit* unit : roster.GetAbnormalStateUnits(team))
            unit->SetBuffState(SkillConfigration::StateType::None);
    }
    // The result is the player's: it picks the banner, the sound and the words, and the other team
    // gets the opposite animation.
    bool isWin = log.CurrentBattleIsWin();
    hud.ResetValue();
    if (isWin) {
        EffectParam confetti;
        confetti.ParticleIndex = EffectName::PaperParticle;
        confetti.Position = {0, 4, 0};
        confetti.Rotation = {-90, 0, 0};
        co_await field<EffectManager>().Play(confetti, true, 0);
        ClearLog();
    }
    BattleSound::PlayOneShotSE(isWin ? SOUND_SE_NUM::BATTLEWIN : SOUND_SE_NUM::BATTLELOSE);
    co_await hud.playToEnd({isWin ? AESetting::Win : AESetting::Lose});

    BattleMessage::BattleLogMessage(
        Line::BattleEnd, {poolOf<PlayerQueries>().getPlayerName(), isWin ? "勝利" : "敗北"});
    BattleSound::BattleFinishVoice(log.GetBattleCenterCharacterId(), isWin);
    for (int team : {PLAYER, OTHER}) {
        // The comparison gives the winning pose to the right side in both cases. After a defeat,
        // the player's team yields false == true, so it loses, and the other team yields false ==
        // false, so it wins.
        int key =
            isWin == (team == PLAYER) ? ANIMATIONNAME_LIST::kWinKey : ANIMATIONNAME_LIST::kLoseKey;
        roster.ChangeGroupeAnimation(team, 0, ANIMATIONNAME_LIST::GetAnimName(key), {false, true});
    }
    while (isWin && TutorialCityManager::Instance().isTutorial() && !roster.IsPlayAnimation(0)) {
        co_await frames(1);
        co_await seconds(1);
    }
    if (isExplained()) co_await explain(record.phase);
}

// Names the area when the current stage's number equals the area stage count and there is data for
// it, and the stage otherwise. The template has two places, so the stage's name comes with an
// empty second word.
void BattleFinishPhase::ClearLog() {
    const auto& stages = poolOf<StageQueries>();
    int32_t stage = poolOf<PlayerQueries>().getCurrentStageId();
    const data::info_area_list* area = stage == stages.getAreaStageCount()
                                           ? stages.getAreaData(stages.getAreaIdByStageId(stage))
                                           : nullptr;
    if (area) return BattleMessage::BattleLogMessage(Line::ClearBattle, {area->id, area->name});
    BattleMessage::BattleLogMessage(Line::ClearBattle, {stages.getStageName(stage), ""});
}

}  // namespace game
