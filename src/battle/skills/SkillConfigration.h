/*
 * Turns the numeric codes of a skill or a buff into one typed description of an effect, and ranks
 * states against each other. The longer GetSkill converts bare codes; the one for buffs calls it
 * and then adds the target's whole list of buffs.
 */
#pragma once

#include <cstdint>
#include <span>

#include "records/replies/BattleRecords.h"

namespace game {

// What a skill does to one target, in the words in which the server says it.
class SkillConfigration {
public:
    // clang-format off
    enum class SkillHandle {
        // The order matters: BattleSkillTool tests the range from ParameterHandle to Charm, 1 to
        // 8, and SkillInformation uses the numbers as indexes of its names.
        ParameterHandle = 1, RemoveBuffDeBuff, AbsolutePerformanceSuccess, AbsolutePerformanceFailed,
        InvalidAction, InvalidCold, InvalidPokerface, Charm, GDPHandle, ChangeCitizenCount,
        ChangeCitizenElement, DirectGetCitizen, GoldUp, ExpUp, CharacterExpUp, EquipDropUp,
        VSSkillPtUp, RatioDamage,
    };
    enum class SkillState {
        Farming = 1, Industry, Commercial, FarmingAndIndustry, FarmingAndCommercial,
        IndustryAndCommercial, FarmingAndIndustryAndCommercial, GDP, CollectCustomer, Endurance,
        Critical, Spirit, CollectCustomerAndEndurance, CollectCustomerAndCritical,
        CollectCustomerAndSpirit, EnduranceAndCritical, EnduranceAndSpirit, CriticalAndSpirit,
        CollectCustomerAndEnduranceAndCriticalAndSpirit,
        FarmingAndIndustryAndCommercialAndCollectCustomerAndEnduranceAndCriticalAndSpirit,
        TeamGDP, LimitBreakTeamGDP, SkillInvocation = 31,
    };
    // Replies name characters by their positions instead.
    enum class SkillTarget {
        None, Myself, CitizenFarming, CitizenIndustry, CitizenCommerce,
        CitizenFarmingAndIndustryCommerce, MyselfLimitGDP, MyselfGDP, OtherLimitGDP, OtherGDP,
        MyTeamAllCharacter, MyTeamCharacter1, MyTeamCharacter2, MyTeamCharacter3, MyTeamCharacter4,
        MyTeamCharacter5, EnemyTeamAllCharacter, EnemyTeamCharacter1, EnemyTeamCharacter2,
        EnemyTeamCharacter3, EnemyTeamCharacter4, EnemyTeamCharacter5, AllCharacter,
    };
    enum class TargetCause {
        Random, TotalPowerDescendingOrder, TotalPowerAscendingOrder,
        FarmingAndIndustryAndCommerceDescendingOrder, FarmingAndIndustryAndCommerceAscendingOrder,
    };
    enum class StateType {
        // Only 1 to 12 are states that a character can be in, and PriorityEffect relies on their
        // order. The two from 101 on say what to remove.
        None = -1, Sleep = 1, Cold, PokerFace, Negative, Positive, Charm, ParameterDown, ParameterUp,
        SkillInvocationDown, SkillInvocationUp, LuckyGirl, UnLuckyGirl,
        RemoveBuff = 101, RemoveDebuff,
    };
    // clang-format on

    static SkillConfigration GetSkill(std::span<const data::buff_status> buffs,
                                      const data::buff_status& buff,
                                      const data::result_process_skill_target& target) {
        SkillConfigration skill = GetSkill(buff.handle, buff.state, target.position_id, buff.value,
                                           buff.calc_type, buff.priority, 0, buff.buff_type);
        // A view, not a copy: the target's list must live, and must not be resized, for as long as
        // this is used.
        skill.Buffs = buffs;
        skill.IsBuffData = true;
        return skill;
    }
    // The casts check nothing, so a code without an enumerator, such as a position given as
    // target, is kept as its plain number.
    static SkillConfigration GetSkill(int handle, int state, int target, int value, int calcType,
                                      int priority, int cause, int type) {
        // Designated initialisers must follow the order in which the fields are declared, and they
        // need the class to stay an aggregate. Buffs and IsBuffData are left at their defaults.
        return {.skillHandle = SkillHandle{handle},
                .skillState = SkillState{state},
                .skillTarget = SkillTarget{target},
                .targetCause = TargetCause{cause},
                .stateType = StateType{type},
                .Value = value,
                .CalcType = calcType,
                .Priority = priority};
    }

    // The rank of a state: sleep has the highest, and what is no state the lowest.
    static constexpr int PriorityEffect(int type) {
        // Sleep, 1, gives 11 and UnLuckyGirl, 12, gives 0; None and RemoveBuff give -1.
        return type >= 1 && type <= 12 ? 12 - type : -1;
    }
    // Strict, so a state doesn't outrank itself. From Cold, 10, to Sleep, 11, is true; the other
    // way round is false.
    static constexpr bool IsPriotityCheck(int preType, int newType) {
        return PriorityEffect(preType) < PriorityEffect(newType);
    }

    std::span<const data::buff_status> Buffs;  // all that the target has now; they are the record's
    bool IsBuffData = false;                   // the rest is that of the last of them
    SkillHandle skillHandle{};
    SkillState skillState{};
    SkillTarget skillTarget{};
    TargetCause targetCause{};
    StateType stateType{};
    // How Value is read depends on CalcType: see BattleSkillTool::changeOf, where 120 is a change
    // of 20 as a percentage but of 120 as a difference.
    int32_t Value = 0, CalcType = 0, Priority = 0;
};

}  // namespace game
