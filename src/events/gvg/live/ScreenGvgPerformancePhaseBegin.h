#pragma once

#include "events/gvg/live/GvgPerformance.h"

namespace game {

// Announces a live for two seconds.
class ScreenGvgPerformancePhaseBegin : public GvgPerformance {
    Routine<> perform() override;

    Label* textLiveCount;
    WIDGETS(textLiveCount)
};

}  // namespace game
