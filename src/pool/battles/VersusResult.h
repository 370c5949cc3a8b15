#pragma once

#include <string>

#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

// How a VS live has ended. It is a copy: in the pool, the next one takes its place.
struct VersusResult {
    bool isWin = false, isRankUp = false;
    std::string rankBefore, rankAfter, rate;

    void show() const {  // as soon as nothing locks the screen
        ScreenManager::Instance().AddDialogForceStock(ScreenName::PvpRewardGet, *this);
    }
};

}  // namespace game
