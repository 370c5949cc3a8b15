#pragma once

#include <functional>

#include "shell/screens/ScreenBase.h"
#include "shell/screens/ScreenManager.h"
#include "shell/text/TextManager.h"

namespace game {

struct ArgumentScreenGvgPerformancePhaseBegin {
    int PhaseIndex = 1;
    std::function<void()> OnPerformanceFinished;
};
using ArgumentScreenGvgPerformancePhaseFinished = ArgumentScreenGvgPerformancePhaseBegin;

// Base of the overlays over the map, which all name the two groups. The back key does nothing.
class GvgPerformance : public ScreenBase {
public:
    // It is added only when it has been loaded, for one that loads can't be removed. So it never
    // comes if this routine is ended.
    static Routine<> open(std::string id, ArgumentScreenGvgPerformancePhaseBegin live = {}) {
        ScreenManager& screens = ScreenManager::Instance();
        co_await screens.LoadScreen(id);
        co_await until([&] {  // an earlier load of it may be under way
            return screens.GetScreenBase(id) || screens.GetScreenStatus(id) == ScreenManager::NONE;
        });
        if (screens.GetScreenBase(id)) screens.AddScreen(id, std::move(live));
    }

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
        textLiveCount.setText(TextManager::instance().getOr("GVG_MAP_LIVE_COUNT_FORMAT",
                                                            "Live #{0}", {live.PhaseIndex}));
        return live;
    }

private:
    Label *textGuildNameL, *textGuildNameR;
    WIDGETS(textGuildNameL, textGuildNameR)
};

}  // namespace game
