#pragma once

#include "base/Game.h"
#include "engine/layout/Bind.h"
#include "engine/ui/Button.h"

namespace game {

// Plays the two halves of a transition, and waits for as long as each lasts.
class TransitionTest : public Component {
public:
    Routine<> FadeIn() { return TransitionIn(); }
    Routine<> FadeOut() { return TransitionOut(); }
    Routine<> TransitionIn() { return play("TransitionAnimation"); }
    Routine<> TransitionOut() { return play("TransitionAnimationOut"); }

    void onStart() override;

private:
    Routine<> play(const char* state);
    Routine<> withoutButtons(Routine<> fade);

    Button *buttonFadeIn, *buttonFadeOut;
    WIDGETS(buttonFadeIn, buttonFadeOut)
};

}  // namespace game
