#pragma once

#include "shell/screens/ScreenBase.h"

namespace game {

// A fixed notice that both of its buttons close.
class DialogCommon : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnBackKey() override;

private:
    CustomButton *button0, *button1;
    WIDGETS(button0, button1)
};

}  // namespace game
