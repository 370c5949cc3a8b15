#pragma once

#include "base/Game.h"

namespace game {

// Asks for one of the live's after-effects.
struct AESetting {
    enum AfterEffectName {
        BattleStart,
        Win,
        Lose,
        Next,
        TransitionIn,
        TransitionOut,
        EnergyBall_Player,
        EnergyBall_Enemy,
        Trail_Player,
        Trail_Enemy,
    };
    static constexpr int kCount = Trail_Enemy + 1;

    AfterEffectName EffectNum = BattleStart;
    Vec3 Position = {};  // in the world; the energy balls have places of their own
    float StartTime = 0, Delay = 0;
    float Speed = 1;
};

}  // namespace game
