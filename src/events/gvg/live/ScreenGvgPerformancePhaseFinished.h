#pragma once

#include "engine/timeline/Timeline.h"
#include "events/gvg/live/GvgPerformance.h"
#include "events/gvg/map/GvgMap.h"

namespace game {

// Who has won at one point.
class GvgPointResultCtrl : public Component {
public:
    void Initialize(const std::string& point_name, GvgMap::Direction dir_win_guild);

private:
    Label *textResultL, *textResultR, *textPointName;
    WIDGETS(textResultL, textResultR, textPointName)
};

// Tells how a live has ended, point by point. After the last, the day's result takes over.
class ScreenGvgPerformancePhaseFinished : public GvgPerformance {
    Routine<> perform() override;
    std::vector<Object*> addRows();

    Label* textLiveCount;
    Object *imageFinish, *gridGuild, *gridPointResult;
    TemplateSlot* gvgPointResultTemplate;
    WIDGETS(textLiveCount, imageFinish, gridGuild, gridPointResult, gvgPointResultTemplate)
};

}  // namespace game
