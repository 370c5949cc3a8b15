#pragma once

#include <array>

#include "devtools/samples/ScreenScrollSample.h"
#include "shell/widgets/CustomToggle.h"

namespace game {

// Tabs that swap the screens above it. It must be the main screen, or a tab would remove it, too.
class ScreenTabSample : public ScreenSample {
public:
    void Initialize() override { togglegroup->Initialize(0); }
    void OnEnabledScreen() override;

private:
    CustomToggleGroup* togglegroup;
    std::array<CustomButton*, ScreenScrollSample::kTabs> buttons;
    WIDGETS(togglegroup, buttons)
};

}  // namespace game
