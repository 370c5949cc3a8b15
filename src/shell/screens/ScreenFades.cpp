#include "shell/screens/ScreenFades.h"

#include "shell/animation/WindowAnimations.h"
#include "shell/screens/ScreenManager.h"

namespace game {
namespace {

template <class Animation>
Animation& fade(Object& sheet) {
    auto& animation = sheet.add<Animation>();
    animation.windowalpha = sheet.findByName("fade")->get<CanvasGroup>();
    return animation;
}

}  // namespace

void ScreenFadeOnly::OnEnabledScreen() {
    buttonOutView->onFirstClick(shown(), [this] { OnNext(); });
    after(shown(), 0.5, [this] { OnNext(); });
}

void ScreenFadeOnly::OnNext() {
    ScreenManager::Instance().CloseScreen(ScreenID);
}

void ScreenFadeInOnly::Initialize() {
    open = &fade<MakerLogFadeInAnimation>(object());
}
void ScreenFadeOutOnly::Initialize() {
    open = &fade<MakerLogFadeOutAnimation>(object());
}

}  // namespace game
