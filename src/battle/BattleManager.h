#pragma once

#include "base/SingletonComponent.h"
#include "pool/core/Neighbours.h"

namespace game {

// The battle loop. For now there is none: nothing runs, and nothing has to be stopped.
class BattleManager : public SingletonComponent<BattleManager>, public RunningBattle {
public:
    enum BattleStackData { None, Normal, Raid, PvP, Boss, Tutorial };
    BattleStackData GetCurrentType() const { return None; }
    bool isAgainstBoss() const override { return GetCurrentType() == Boss; }
    void Stop() {}
    void UpdateBGMPlay(BattleStackData) {}
};

}  // namespace game
