#pragma once

#include "shell/screens/ScreenBase.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

// The plainest of screens: all that it does is to lead home on the back key.
class ScreenSample : public ScreenBase {
public:
    void OnBackKey() override { ScreenManager::Instance().ChangeScreen(ScreenName::Home); }
};

}  // namespace game
