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

    registerReleaseWidgets(feature.layouts);
    SCREEN(ScreenPerformancePiece);
    SCREEN(ScreenPerformanceRelease);
}

}  // namespace game
