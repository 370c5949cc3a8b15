#pragma once

namespace game {

// The words in which skills say what they do.
class SkillConfigration {
public:
    enum class StateType {
        None = -1,
        Sleep = 1,
        Cold,
        PokerFace,
        Negative,
        Positive,
        Charm,
        ParameterDown,
        ParameterUp,
        SkillInvocationDown,
        SkillInvocationUp,
        LuckyGirl,
        UnLuckyGirl,
        RemoveBuff = 101,
        RemoveDebuff,
    };
};

}  // namespace game
