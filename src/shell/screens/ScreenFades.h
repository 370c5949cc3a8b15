#pragma once

#include <string>

#include "shell/screens/ScreenBase.h"

namespace game {

// Shows nothing but its layout's opening and closing, half a second apart or on a tap.
class ScreenFadeOnly : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnNext();

private:
    CustomButton* buttonOutView;
    WIDGETS(buttonOutView)
};

class ScreenFadeInOnly : public ScreenFadeOnly {
public:
    void Initialize() override;
};
class ScreenFadeOutOnly : public ScreenFadeOnly {
public:
    void Initialize() override;
};

}  // namespace game
