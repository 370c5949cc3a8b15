#pragma once

#include "shell/dialogs/ClosableDialog.h"

namespace game {

// A fixed notice that both of its buttons close.
class DialogCommon : public ClosableDialog {
public:
    void OnEnabledScreen() override { closeWith({button0, button1}); }

private:
    CustomButton *button0, *button1;
    WIDGETS(button0, button1)
};

}  // namespace game
