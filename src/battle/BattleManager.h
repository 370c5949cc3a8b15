#pragma once

#include "shell/SingletonComponent.h"

namespace game {

// The battle loop. For now there is none: nothing runs, and nothing has to be stopped.
class BattleManager : public SingletonComponent<BattleManager> {
public:
    enum BattleStackData { None, Normal, Raid, PvP, Boss, Tutorial };
    BattleStackData GetCurrentType() const { return None; }
    void Stop() {}
    void UpdateBGMPlay(BattleStackData) {}
};

}  // namespace game
