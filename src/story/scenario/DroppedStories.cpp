/*
 * Answers dropped requests for the story screen by calling the end callback from their argument,
 * one frame later and only if the scene's parent object still exists.
 */
#include "story/scenario/DroppedStories.h"

#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenDroppedEvent.h"
#include "shell/screens/ScreenName.h"
#include "story/scenario/StoryPlayParams.h"

namespace game {

void DroppedStories::onCreate() {
    receive<ScreenDroppedEvent>(life(), [this](const ScreenDroppedEvent& dropped) {
        const auto* story = std::any_cast<StoryPlayParams>(&dropped.argument);
        if (dropped.id != ScreenName::Adventure || !story || !story->OnEndScenario) return;
        Ref<Object> scene = SceneManager::Instance().GetScreenParent();
        // Copies the callback, since the event need not outlive this handler.
        nextFrame(life(), [scene, tell = story->OnEndScenario] {
            if (scene) tell();
        });
    });
}

}  // namespace game
