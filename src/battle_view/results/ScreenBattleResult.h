#pragma once

#include <array>

#include "shell/screens/ScreenBase.h"
#include "shell/screens/ScreenManager.h"

namespace game {

// Says no more than that a live is over.
class ScreenBattleResult : public ScreenBase {
public:
    void OnEnabledScreen() override {
        for (Button* button : buttonclose) {
            button->onClick(shown(), [this] { ScreenManager::Instance().RemoveScreen(ScreenID); });
        }
    }

private:
    std::array<Button*, 2> buttonclose;
    WIDGETS(buttonclose)
};

}  // namespace game
