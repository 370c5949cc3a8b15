#include "shell/screens/ScreenBase.h"

#include "engine/ui/Ui.h"
#include "shell/animation/WindowAnimationBase.h"
#include "shell/display/FadeManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"

namespace game {

Routine<> ScreenBase::PrepareAsync() {
    return within(life(), AwakeAsync());
}

void ScreenBase::PreloadScreens() {
    for (const std::string& id : ScreenName::GetPreloadScreens(ScreenID)) {
        start(life(), ScreenManager::Instance().LoadScreen(id));
    }
}

Routine<> ScreenBase::OpenScreen() {
    if (close) close->Stop();  // it may have been taken away half closed
    if (open) co_await open->Play();
}

Routine<> ScreenBase::CloseScreen() {
    if (close) co_await close->Play();
}

bool ScreenBase::isUndisturbed() const {
    return ScreenManager::Instance().IsInFront(*this) &&
           !FadeManager::Instance().CheckMaskEnabled() && AllowsNews() &&
           Ui::get().touches.fingers().empty();  // what she is about to tap stays what it was
}

}  // namespace game
