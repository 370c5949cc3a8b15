#include "story/StoryFeature.h"

#include "shell/Feature.h"
#include "story/Screens.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

void installStory(const Feature& feature) {
    feature.managers.add<TutorialCityManager>();
}

}  // namespace game
