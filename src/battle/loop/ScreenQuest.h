#pragma once

#include "shell/screens/ScreenBase.h"

namespace game {

// Where the live is seen. It is there from the login on, behind whatever else is shown, and starts
// the loop.
class ScreenQuest : public ScreenBase {
public:
    Routine<> AwakeAsync() override;  // builds the field beside it
    void OnEnabledScreen() override;
    void OpenAlwaysScreen() override;
    void OnBackKey() override;
    void onLateUpdate(const Tick&) override;
    void onDestroy() override;

    void SetCanvasCamera();
    // The black cover that hides the live around a story: 1 fades it in, 0 out.
    Routine<> ChangeAlphaImage(int target, float duration);
    bool isCovered() const { return blackColorImage->alpha() > 0; }

private:
    Image* blackColorImage;
    WIDGETS(blackColorImage)
};

}  // namespace game
