#pragma once

#include <functional>

#include "events/gvg/map/GvgMap.h"
#include "shell/screens/ScreenBase.h"

namespace game {

struct ArgumentScreenGvgPerformancePhaseBegin {
    int PhaseIndex = 1;
    std::function<void()> OnPerformanceFinished;
};
using ArgumentScreenGvgPerformancePhaseFinished = ArgumentScreenGvgPerformancePhaseBegin;

// Base of the overlays over the map, which all name the two groups. The back key does nothing.
class GvgPerformance : public ScreenBase {
public:
    void OnEnabledScreen() override {
        textGuildNameL->setText("自グループ名");
        textGuildNameR->setText("敵グループ名");
        start(shown(), perform());
    }

protected:
    virtual Routine<> perform() = 0;

    // The live that it was opened for, which the label is made to name.
    ArgumentScreenGvgPerformancePhaseBegin announceLive(Label& textLiveCount) const {
        auto* given = argument<ArgumentScreenGvgPerformancePhaseBegin>();
        auto live = given ? *given : ArgumentScreenGvgPerformancePhaseBegin();
        textLiveCount.setText(
            GvgMap::textOr("GVG_MAP_LIVE_COUNT_FORMAT", "Live #{0}", {live.PhaseIndex}));
        return live;
    }

private:
    Label *textGuildNameL, *textGuildNameR;
    WIDGETS(textGuildNameL, textGuildNameR)
};

}  // namespace game
