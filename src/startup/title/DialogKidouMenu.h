#pragma once

#include "shell/dialogs/ClosableDialog.h"

namespace game {

// The title's menu: what the player may need before the game begins.
class DialogKidouMenu : public ClosableDialog {
public:
    void OnEnabledScreen() override;

private:
    Routine<> OnSupport();
    Routine<> OnCacheClear();

    CustomButton *mButtonSupport, *mButtonDataRendou, *mButtonCacheClear, *mButtonAccountRenkei;
    WIDGETS(mButtonSupport, mButtonDataRendou, mButtonCacheClear, mButtonAccountRenkei)
};

}  // namespace game
