#pragma once

#include "shell/screens/ScreenBase.h"

namespace game {

// The plain home that the battle messages lead back to.
class ScreenHome : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;

private:
    Routine<> welcome();
    bool islogin = true;  // until it has been shown once
};

}  // namespace game
