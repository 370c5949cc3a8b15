/*
 * Plays back the first skill of a process record: the log lines, the user's motion and voice, then
 * what became of each target. TurnActionSkillAgent drives it; announce runs once, before the first
 * target that succeeded, and SwitchSkillEffect passes each complete effect on to the character,
 * the gauge or the townspeople. Success and the size of a change are read from the record, not
 * worked out here. The routines hold references to that record across their waits, so it has to
 * outlive them.
 */
#include "battle/skills/BattleSkillTool.h"

#include <algorithm>
#include <optional>

#include "base/helpers/Random.h"
#include "battle/BattleManager.h"
#include "battle/crowd/TraficPersonManager.h"
#include "battle/OnField.h"
#include "battle/skills/BattleMessage.h"
#include "battle_view/actors/AnimationNameList.h"
#include "battle_view/actors/CharacterManager.h"
#include "battle_view/field/BattleSound.h"
#include "battle_view/field/EffectManager.h"
#include "battle_view/field/Spotlight.h"
#include "battle_view/hud/BattleUIManager.h"
#include "pool/battles/StageQueries.h"

namespace game {
namespace {

using enum SkillConfigration::SkillHandle;

// The first gauge that a skill has moved.
struct GaugeChange {
    int team;
    int32_t by;
};
// Teams are searched in order and 0 counts as unmoved: with two teams, hp of {0, -300} gives team
// 1 and -300, and {0, 0} gives nothing. The size test covers a list shorter than MAX_PLAYER.
std::optional<GaugeChange> gaugeChangeOf(const data::result_process_skill& skill) {
    for (int team = 0; team < BattleCommon::MAX_PLAYER && team < std::ssize(skill.diff.hp);
         ++team) {
        if (skill.diff.hp[team] != 0) return GaugeChange{team, skill.diff.hp[team]};
    }
    return std::nullopt;
}

// If the target has buffs, the last one describes the effect. Otherwise the skill's own codes do;
// Value and CalcType are then 0 and IsBuffData stays false, which TurnActionSkillAgent tests
// before it shows anything.
SkillConfigration configrationOf(const data::result_process_skill& skill,
                                 const data::result_process_skill_target& target) {
    if (!target.buffs.empty())
        return SkillConfigration::GetSkill(target.buffs, target.buffs.back(), target);
    return SkillConfigration::GetSkill(skill.handle, skill.state, target.position_id, 0, 0, 0, 0,
                                       skill.buff_type);
}

// Rests on the numeric order of SkillHandle: codes 1 to 8 act on a character. A new code put
// between those two would count as one as well.
bool isOnCharacter(SkillConfigration::SkillHandle handle) {
    return handle >= ParameterHandle && handle <= Charm;
}

bool isOnGauge(SkillConfigration::SkillHandle handle) {
    return handle == GDPHandle || handle == RatioDamage;
}

std::string nameOf(const data::result_process_skill& skill) {
    return poolOf<StageQueries>().getSkillName(skill.skill_id);
}

}  // namespace

bool BattleSkillTool::CanSelectTargetCharacter(int32_t positionId) {
    return BattlePosition::isValid(positionId);
}

CharacterUnit* BattleSkillTool::GetCharacterUnit(const CharacterManager& characterManager,
                                                 int32_t positionId) {
    return characterManager.dancerAt(positionId);
}

Routine<> BattleSkillTool::TurnActionSkillAgent(CharacterManager& characterManager,
                                                const data::result_process& process) {
    if (process.skill.empty()) co_return;
    CharacterUnit& user = characterManager.actorAt(process.position_id);
    // The helpers below read process.skill.front() again, so they rely on the emptiness test
    // above.
    const data::result_process_skill& skill = process.skill.front();
    if (!CheckCanUseSkill(skill)) co_return;
    bool isAnnounced = false;
    for (const data::result_process_skill_target& target : skill.target) {
        // A failed target gets its line and nothing else, not even a frame. If every target fails,
        // the user is never announced and makes no motion.
        if (!CheckSuccessfulSkill(target)) {
            BattleMessage::BattleLogMessage("[{0}] {1}の発動に失敗\n",
                                            {process.turn, nameOf(skill)});
            continue;
        }
        if (!std::exchange(isAnnounced, true)) co_await announce(process, user);

        SkillConfigration effect = configrationOf(skill, target);
        SkillConfigration::SkillHandle handle = effect.skillHandle;
        auto gauge = gaugeChangeOf(skill);
        // A gauge has no character of its own, so the centre of the team whose gauge moved stands
        // for it, whichever position the target names.
        CharacterUnit* unit = isOnGauge(handle) && gauge
                                  ? &characterManager.GetCurrentBattleCenterCharacter(gauge->team)
                                  : GetCharacterUnit(characterManager, target.position_id);
        // These effects take their state or their number from a buff. Removal is exempt because it
        // can leave the target with no buffs at all.
        bool needsBuff =
            (isOnCharacter(handle) && handle != RemoveBuffDeBuff) || handle == DirectGetCitizen;
        // An effect is shown only if the record holds all it needs. Charm on a target without
        // buffs, for example, has IsBuffData false and is passed over, as is a gauge effect when
        // no hp has changed. This test is also what lets SwitchSkillEffect use its target
        // unchecked.
        bool isWhole = (unit || !isOnCharacter(handle)) && (effect.IsBuffData || !needsBuff) &&
                       (gauge || !isOnGauge(handle));
        if (isWhole) {
            BattleMessage::BattleSkillLogMessage(effect, skill, unit, gauge ? gauge->by : 0);
            co_await SwitchSkillEffect(effect, process, unit);
        }
        co_await frames(1);
    }
}

Routine<> BattleSkillTool::announce(const data::result_process& process, CharacterUnit& user) {
    const data::result_process_skill& skill = process.skill.front();
    user.IsSkill = true;
    UpdateBattleLogMessage(process, skill);
    co_await ChangeSkillAnimation(skill, user);
    // The motion is over by now, so the face returns to that of her current state, except when she
    // is spent.
    if (!user.IsSpentState()) user.ChangeFacialState(user.GetMyState());
    // The record's text goes in as an argument, so that the format itself stays fixed.
    BattleMessage::BattleLogMessage("{0}\n", {skill.btl_log_text});
}

void BattleSkillTool::UpdateBattleLogMessage(const data::result_process& process,
                                             const data::result_process_skill& skill) {
    BattleMessage::BattleLogMessage(BattleMessage::MESSAGETYPE::Skill,
                                    {process.turn, nameOf(skill)});
}

Routine<> BattleSkillTool::ChangeSkillAnimation(const data::result_process_skill& skill,
                                                CharacterUnit& user) {
    // Enemies share one motion, whatever the record asks for. Its name ends in 0160 and unique
    // names end in 0010, so the branch below is never taken for them.
    std::string motion = user.IsEnemy() ? "12_0000_0160" : skill.motion_id;
    if (ANIMATIONNAME_LIST::IsUniqueSkillAnimation(user.GetCharacterID(), motion)) {
        BattleSound::PlayOneShotSE(SOUND_SE_NUM::VESSAMORMOTION_UNIQUE_FOOT);
        // Started beside this routine and not awaited, so that the effect runs along with the
        // motion.
        start(
            BattleManager::Instance().replay(),
            field<EffectManager>().PlayUniqueEffect(&user.object(), user.object().worldPosition()));
    }
    user.ChangeAnimation(0, motion, false);
    field<Spotlight>().follow(user);
    co_await frames(1);
    // The loop after this polls index 0, the one given to ChangeAnimation, so the routine returns
    // only once the motion has finished.
    PlayVoice(user.GetSkeletonID(), user.GetSkinId(), skill.voice_id);
    while (!user.GetIsAnimationFinish(0)) co_await frames(1);
}

// For a skin that IsEnemyVessamor accepts, the record's voice is ignored and one of two is drawn
// at random. For others an empty name means silence.
void BattleSkillTool::PlayVoice(int skeletonId, int skinId, const std::string& voiceName) {
    using enum SOUND_VOICE_NUM;
    if (BattleSound::IsEnemyVessamor(skinId)) {
        BattleSound::BattleSkillVoice(skeletonId,
                                      randomBelow(2) ? BTL_SKILL1_BRAINWASH : BTL_SKILL2_BRAINWASH);
    } else if (!voiceName.empty()) {
        BattleSound::BattleSkillVoice(voiceName);
    }
}

// The target may be null only for handles that don't act on a character. Handles without a branch,
// such as GoldUp, just take the closing frame.
Routine<> BattleSkillTool::SwitchSkillEffect(SkillConfigration configration,
                                             const data::result_process& process,
                                             CharacterUnit* target) {
    SkillConfigration::SkillHandle handle = configration.skillHandle;
    // Has to come before the isOnCharacter test, whose range includes this handle; otherwise a
    // removal would be handed to ChangeState. It isn't awaited.
    if (handle == RemoveBuffDeBuff) {
        start(BattleManager::Instance().replay(), target->RemoveBuffMethod(configration.stateType));
    } else if (isOnCharacter(handle)) {
        // A parameter buff that changes nothing leaves the state alone: 100 percent gives 0 and is
        // skipped, while 120 percent gives 20 and is shown.
        if (handle != ParameterHandle || changeOf(configration) != 0)
            target->ChangeState(configration.stateType, configration.Buffs);
    } else if (isOnGauge(handle)) {
        co_await DirectGDPHandler(process.skill.front());
    } else if (handle == ChangeCitizenElement) {
        co_await ChangeElementTraficUnit(process);
    } else if (handle == DirectGetCitizen) {
        // The townspeople go to the side of the skill's user, not to that of the target.
        auto side =
            static_cast<TraficPerson::INGOALPOINT>(BattlePosition::of(process.position_id).team);
        co_await field<TraficPersonManager>().MoveDirectGetCitizen(CommonEnum::Farming,
                                                                   configration.Value, side);
    }
    co_await frames(1);
}

Routine<> BattleSkillTool::DirectGDPHandler(const data::result_process_skill& skill) {
    if (auto gauge = gaugeChangeOf(skill)) co_await SkillDirectDamage(gauge->team, gauge->by);
}

Routine<> BattleSkillTool::SkillDirectDamage(int team, int32_t damage) {
    field<BattleUIManager>().ChangeSliderMoveForDamage(team, damage);
    co_await frames(1);
}

// Index 0 is the element that loses visitors and index 1 the one that gains them, chosen by the
// sign. Farming -3 and Industry +3 give {Farming, Industry}. Among several of one sign the last in
// the loop's order wins, and a side without any keeps the zero value.
std::array<CommonEnum::UnitElementType, 2> BattleSkillTool::GetChangeElementType(
    const data::result_process_skill& skill) {
    std::array<CommonEnum::UnitElementType, 2> change{};
    Elements visitors = elementsOf(skill.diff.visitor);
    for (auto element : {CommonEnum::Farming, CommonEnum::Industry, CommonEnum::Commercial}) {
        if (visitors[element] != 0) change[visitors[element] > 0] = element;
    }
    return change;
}

Routine<> BattleSkillTool::ChangeElementTraficUnit(const data::result_process& process) {
    auto [from, to] = GetChangeElementType(process.skill.front());
    field<BattleUIManager>().AttributeAnimationPlay(from, to);
    co_await field<TraficPersonManager>().ChangeAttributeUnit(from, to, process);
}

}  // namespace game
