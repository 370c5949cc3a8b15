#pragma once

#include "shell/ScreenBase.h"

namespace game {

// The game's title, from where the player can read the help or leave.
class ScreenInitialize : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;

private:
    Routine<> leave();

    CustomButton *mButtonHelp, *mButtonLeave;
    Label* mTextVersion;
    WIDGETS(mButtonHelp, mButtonLeave, mTextVersion)
};

}  // namespace game
