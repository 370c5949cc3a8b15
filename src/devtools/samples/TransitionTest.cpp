/*
 * Each button starts a routine that forces an animation state and then waits for the play time its
 * AEPlayer reports. Both buttons are off for that long, so the two halves can't be started over
 * each other by hand.
 */
#include "devtools/samples/TransitionTest.h"

#include "shell/animation/ExtensionAnimator.h"
#include "shell/display/CameraManager.h"

namespace game {

void TransitionTest::onStart() {
    // The canvas must sit exactly two levels above this object.
    object().parent()->parent()->get<Canvas>()->camera = CameraManager::Instance().camera;
    buttonFadeIn->onClick(life(), [this] { start(life(), withoutButtons(FadeIn())); });
    buttonFadeOut->onClick(life(), [this] { start(life(), withoutButtons(FadeOut())); });
}

Routine<> TransitionTest::play(const char* state) {
    ExtensionAnimator animator(object());
    animator.ForceAnimationPlay(state, 0);
    co_await frames(1);
    co_await seconds(object().find<AEPlayer>()->GetPlayTime());
}

// By the buttons one sees how long it waits.
Routine<> TransitionTest::withoutButtons(Routine<> fade) {
    for (Button* button : {buttonFadeIn, buttonFadeOut}) button->setInteractable(false);
    co_await std::move(fade);
    for (Button* button : {buttonFadeIn, buttonFadeOut}) button->setInteractable(true);
}

}  // namespace game
