/*
 * Plays a screen's opening or closing animation and waits for it; without one the routine ends at
 * once.
 */
#include "shell/ScreenBase.h"

#include "shell/WindowAnimationBase.h"

namespace game {

Routine<> ScreenBase::OpenScreen() {
    if (open) co_await open->Play();
}

Routine<> ScreenBase::CloseScreen() {
    if (close) co_await close->Play();
}

}  // namespace game
