/*
 * Hands the shell the tutorial managers, the scenarios, the tutorial and release screens, and the
 * widgets that layouts can use by name.
 */
#include "story/StoryFeature.h"

#include "shell/Feature.h"
#include "story/release/ReleaseWidgets.h"
#include "story/scenario/ScenarioFeature.h"
#include "story/Screens.h"
#include "story/tutorial/TutorialCityManager.h"
#include "story/tutorial/TutorialManager.h"

namespace game {

void installStory(const Feature& feature) {
    feature.managers.add<TutorialCityManager>();
    feature.managers.add<TutorialManager>();

    installScenarios(feature);
    SCREEN(DialogSpotTutorial);
    SCREEN(ScreenTutorial);
    feature.layouts.registerWidget<ReverseMask>("ReverseMask");
    // Takes the attributes of Image as well as its own outlineColor, which a layout sets under
    // that name.
    feature.layouts.registerWidget<OutlinedImage>("OutlinedImage")
        .extends<Image>()
        .attribute("outlineColor", &OutlinedImage::outlineColor);

    registerReleaseWidgets(feature.layouts);
    SCREEN(ScreenPerformancePiece);
    SCREEN(ScreenPerformanceRelease);
}

}  // namespace game
