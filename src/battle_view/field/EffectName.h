#pragma once

namespace game {

// The numbers of the effects, which are their rows in the effect list.
struct EffectName {
    // clang-format off
    enum EFFECT_NAME {
        LuckyGirl, Pokerface, Positive, SingSong, Dance, SkillUp, BlowKiss, ParameterUp, Negative,
        Sleep, Charm, DebuffLoop, Cold, Win, Lose, Unlucky, Enjoy, SkillDown, ParameterDown,
        GvgPlayerCountBuff, GvgSpecificEffect, PaperParticle, PassiveParticle, DebuffCancel,
        BuffCancel, None,
    };
    // clang-format on

    // What shows a state (a SkillConfigration::StateType, or the server's number for it).
    static EFFECT_NAME GetStateEffetName(auto type) {
        constexpr EFFECT_NAME kOfStates[] = {Sleep,     Cold,    Pokerface,     Negative,
                                             Positive,  Charm,   ParameterDown, ParameterUp,
                                             SkillDown, SkillUp, LuckyGirl,     Unlucky};
        int state = static_cast<int>(type);
        if (state >= 1 && state <= 12) return kOfStates[state - 1];
        return state == 101 ? BuffCancel : state == 102 ? DebuffCancel : None;
    }
};

}  // namespace game
