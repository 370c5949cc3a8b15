#include "story/StoryFeature.h"

#include "shell/Feature.h"
#include "story/release/ReleaseWidgets.h"
#include "story/Screens.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

void installStory(const Feature& feature) {
    feature.managers.add<TutorialCityManager>();

    registerReleaseWidgets(feature.layouts);
    SCREEN(ScreenPerformancePiece);
    SCREEN(ScreenPerformanceRelease);
}

}  // namespace game
