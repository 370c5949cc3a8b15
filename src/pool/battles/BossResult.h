#pragma once

#include <cstdint>
#include <vector>

#include "records/replies/BattleRecords.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

// How a boss battle has ended. It is a copy: in the pool, the next battle soon takes its place.
struct BossResult {
    int32_t stageId = 0;
    bool isWin = false;
    std::vector<data::info_pass_item> items;
    bool hasRoom = true;  // for them, when it ended

    void show() const {  // as soon as nothing locks the screen
        ScreenManager::Instance().AddDialogForceStock(ScreenName::DialogResultBossChallenge, *this);
    }
};

}  // namespace game
