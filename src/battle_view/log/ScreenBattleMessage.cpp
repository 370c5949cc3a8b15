/*
 * Messages of the battle flow from the broker through UpdateMessage into the log while the screen
 * is shown. A tap on the field starts toggle, which plays one of the two slides and flips isHide
 * when it has ended. Each frame the canvas group is also set by the state of the curtain.
 */
#include "battle_view/log/ScreenBattleMessage.h"

#include "battle/OnField.h"
#include "battle/skills/BattleMessage.h"
#include "battle_view/BattleTemplates.h"
#include "battle_view/hud/BattleUIManager.h"
#include "shell/display/CameraManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

void ScreenBattleMessage::Initialize() {
    showWithBattleCamera(object());
    uiTapButton->onClick(life(), [this] { OnBattleUITap(); });
}

void ScreenBattleMessage::OnEnabledScreen() {
    canvas->order = 53;
    Engine::get().broker.on<BattleMessageEvent>(
        shown(), [this](const BattleMessageEvent& event) { UpdateMessage(event.message); });
    start(shown(), ViewLatestLogAsync());
}

void ScreenBattleMessage::OnBackKey() {
    ScreenManager::Instance().ChangeScreen("ScreenHome");
    CameraManager::Instance().ScreenCamera();
}

// What lies behind the closed curtain takes no taps. The footer stands before it.
void ScreenBattleMessage::onLateUpdate(const Tick&) {
    const auto* hud = onField<BattleUIManager>();
    object().get<CanvasGroup>()->isInteractable = !hud || !hud->isCurtainClosed();
}

Routine<> ScreenBattleMessage::ViewLatestLogAsync() {
    co_await frames(2);
    ViewLatestLog();
}

void ScreenBattleMessage::OnBattleUITap() {
    bool isTutorial = TutorialCityManager::Instance().isTutorial();
    // In the tutorial a tap while isHide is true starts nothing; outside it both directions work.
    if (!isTutorial || !isHide) start(shown(), toggle(isTutorial));
}

// The tutorial only lets the player put it away, and keeps the panel as it is.
Routine<> ScreenBattleMessage::toggle(bool isTutorial) {
    // Read before the wait, since isHide keeps its old value until the slide is over.
    bool opens = isHide;
    if (!isTutorial) uiTapButton->setInteractable(false);
    // The panel turns opaque before it slides in and transparent after it has slid out, so both
    // movements can be seen.
    if (opens) UiTapAnimationComplete(1);
    co_await (opens ? BattleUIOpen() : BattleUIClose());
    isHide = !opens;
    uiTapButton->setInteractable(true);
    if (isHide && !isTutorial) UiTapAnimationComplete(0);
}

Routine<> ScreenBattleMessage::BattleUIOpen() {
    // Without an animation this ends at once, and toggle goes straight on to flip isHide.
    if (openAnimation) co_await (*openAnimation)->Play();
}

Routine<> ScreenBattleMessage::BattleUIClose() {
    if (closeAnimation) co_await (*closeAnimation)->Play();
}

}  // namespace game
