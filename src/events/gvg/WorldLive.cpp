/*
 * Enters the guild live's widgets, lists and screens with the layout loader, those of the hall
 * first and then those of the map. The loader must have been through this before a layout that
 * names one of them is built.
 */
#include "events/gvg/WorldLive.h"

#include "events/Screens.h"
#include "shell/animation/EaseAttribute.h"
#include "shell/Feature.h"

// #Class makes the registered name out of the class name itself, so renaming a class also renames
// what a layout has to ask for.
#define WIDGET(Class) layouts.registerWidget<Class>(#Class)

namespace game {

void installWorldLive(LayoutLoader& layouts) {
    WIDGET(GvgNotEntryViewScript);
    WIDGET(GvgEntryViewScript);
    WIDGET(GvgMatchingViewScript);
    WIDGET(GvgResultViewScript);
    WIDGET(GvgGroupInfoScript);
    WIDGET(GvgRankingCell);
    WIDGET(GvgRankingListScript);
    registerList<GvgGroupRecordListScript, GvgGroupRecordCell>(layouts, "GvgGroupRecordListScript");
    SCREEN(ScreenGvgTop);
    SCREEN(DialogGvgRanking);
    SCREEN(DialogGvgGroupRecord);
    SCREEN(DialogGvgLiveReward);

    WIDGET(GvgMapRouteCtrl);
    WIDGET(GvgMapLineCtrl).with<Image>();
    // The quoted names are the ones for layouts, and they need not match the fields: "button" goes
    // to buttonAnimationStart.
    WIDGET(GvgMapMarchAnimation)
        .with<Image>()
        .attribute("time", &GvgMapMarchAnimation::time)
        .attribute("ease_move", &GvgMapMarchAnimation::ease_move)
        .attribute("ease_fade", &GvgMapMarchAnimation::ease_fade)
        .attribute("button", &GvgMapMarchAnimation::buttonAnimationStart);
    WIDGET(GvgProgressGuildInfoCtrl);
    registerList<GvgAgentListScript, GvgAgentCell>(layouts, "GvgAgentListScript");
    SCREEN(ScreenGvgMap);
    SCREEN(DialogGvgPointDetail);
    SCREEN(ScreenGvgPerformancePhaseBegin);
    SCREEN(ScreenGvgPerformancePhaseFinished);
    SCREEN(ScreenGvgPerformanceResult);
}

}  // namespace game
