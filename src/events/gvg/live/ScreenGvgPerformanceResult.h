#pragma once

#include "events/gvg/live/GvgPerformance.h"
#include "shell/animation/WidgetAnimations.h"
#include "shell/widgets/PictureSlot.h"

namespace game {

// The day's result and its best player. Closing it ends the map's day.
class ScreenGvgPerformanceResult : public GvgPerformance {
public:
    void OnDisableScreen() override { imageBlinkCtrlTap->BlinkStop(); }

private:
    Routine<> perform() override;
    void leave();

    PictureSlot* imageStand;
    Label *textTitle, *textMvpUser, *textMvpVessamor;
    CustomButton* buttonOutView;
    CanvasGroup *canvasGroupResult, *canvasGroupMvp;
    ImageBlinkCtrl* imageBlinkCtrlTap;
    WIDGETS(imageStand, textTitle, textMvpUser, textMvpVessamor, buttonOutView, canvasGroupResult,
            canvasGroupMvp, imageBlinkCtrlTap)
};

}  // namespace game
