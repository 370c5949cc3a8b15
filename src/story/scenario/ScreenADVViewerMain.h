#pragma once

#include "engine/ui/InputField.h"
#include "shell/screens/ScreenBase.h"

namespace game {

// The only screen of the story viewer: plays the scenario whose label is typed.
class ScreenADVViewerMain : public ScreenBase {
public:
    void OnEnabledScreen() override;
    void OnAdventureOpenComplete();
    static void OnEndScenario();

private:
    InputField* inputfield;
    CustomButton* buttonStart;
    WIDGETS(inputfield, buttonStart)
};

}  // namespace game
