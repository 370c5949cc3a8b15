#pragma once

#include <array>

#include "base/Game.h"
#include "base/helpers/CommonEnum.h"
#include "battle/skills/SkillConfigration.h"

namespace game {

class CharacterManager;
class CharacterUnit;

// Shows one skill as the server has decided it: the motion, and for each target a line and what has
// become of it. Its routines wait for nothing but frames, so that they can be stepped.
class BattleSkillTool {
public:
    static constexpr int Multiplication = 1,
                         Additive = 2;  // a buff's value: percent, or a difference
    static int64_t changeOf(const SkillConfigration& buff) {
        return int64_t{buff.Value} - (buff.CalcType == Multiplication ? 100 : 0);
    }

    static Routine<> TurnActionSkillAgent(CharacterManager& characterManager,
                                          const data::result_process& process);

    static bool CanSelectTargetCharacter(int32_t positionId);
    // Null for an empty slot, and for a target that is no character.
    static CharacterUnit* GetCharacterUnit(const CharacterManager& characterManager,
                                           int32_t positionId);
    static bool CheckCanUseSkill(const data::result_process_skill& skill) {
        return skill.is_debuff == 0;
    }
    static bool CheckSuccessfulSkill(const data::result_process_skill_target& target) {
        return target.is_success == 1;
    }
    // The element that townspeople give up, and the one that they take.
    static std::array<CommonEnum::UnitElementType, 2> GetChangeElementType(
        const data::result_process_skill& skill);

private:
    static Routine<> announce(const data::result_process& process, CharacterUnit& user);
    static void UpdateBattleLogMessage(const data::result_process& process,
                                       const data::result_process_skill& skill);
    static Routine<> ChangeSkillAnimation(const data::result_process_skill& skill,
                                          CharacterUnit& user);
    static void PlayVoice(int skeletonId, int skinId, const std::string& voiceName);
    static Routine<> SwitchSkillEffect(SkillConfigration configration,
                                       const data::result_process& process, CharacterUnit* target);
    static Routine<> DirectGDPHandler(const data::result_process_skill& skill);
    static Routine<> SkillDirectDamage(int team, int32_t damage);
    static Routine<> ChangeElementTraficUnit(const data::result_process& process);
};

}  // namespace game
