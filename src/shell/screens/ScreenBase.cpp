#include "shell/screens/ScreenBase.h"

#include "shell/animation/WindowAnimationBase.h"

namespace game {

Routine<> ScreenBase::OpenScreen() {
    if (open) co_await open->Play();
}

Routine<> ScreenBase::CloseScreen() {
    if (close) co_await close->Play();
}

}  // namespace game
