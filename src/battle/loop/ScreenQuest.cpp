/*
 * Ties the battle loop to the life of its screen: the field is built on waking, the loop or the
 * tutorial's battle is set up on enabling, and the battle is stopped on destruction. The battle
 * camera is switched on or off in each late update by whether this is the last screen.
 */
#include "battle/loop/ScreenQuest.h"

#include "battle/BattleManager.h"
#include "battle_view/BattleTemplates.h"
#include "shell/display/CameraManager.h"
#include "shell/screens/ScreenManager.h"
#include "shell/screens/ScreenName.h"
#include "story/tutorial/TutorialCityManager.h"

namespace game {

Routine<> ScreenQuest::AwakeAsync() {
    if (!co_await instantiateBattleTemplate("BattleField", object().parent(),
                                            showWithBattleCamera)) {
        throw std::runtime_error("the live has no field");
    }
}

void ScreenQuest::OnEnabledScreen() {
    BattleManager& battle = BattleManager::Instance();
    battle.BattleInit();
    TutorialCityManager::Instance().isBattleStart() ? battle.BattlePlay()
                                                    : battle.SetTutorialBattleScreen();
    SetCanvasCamera();
}

void ScreenQuest::SetCanvasCamera() {
    showWithBattleCamera(object());
}

void ScreenQuest::OpenAlwaysScreen() {
    CameraManager::Instance().ChangeBattleCamera();
    BattleManager::Instance().noteWatcher();
}

void ScreenQuest::OnBackKey() {
    ScreenManager::Instance().ChangeScreen(ScreenName::CityHome);
    CameraManager::Instance().ScreenCamera();
}

// The footer leaves the battle camera on, and pages let touches through.
void ScreenQuest::onLateUpdate(const Tick&) {
    CameraManager::Instance().battleCamera->object().setActive(
        ScreenManager::Instance().CheckSameLastScreen(ScreenID));
}

void ScreenQuest::onDestroy() {
    // Asks first, since the manager may be gone by now.
    if (BattleManager::HasInstance()) BattleManager::Instance().Stop();
}

Routine<> ScreenQuest::ChangeAlphaImage(int target, float duration) {
    // Starts from the opposite end whatever the cover's alpha is now. Fading out over 1 second, it
    // stands at 0.75 after 0.25.
    float to = target == 1 ? 1 : 0, from = 1 - to;
    for (float time = 0; time < duration; time += static_cast<float>(Engine::get().tick().dt)) {
        blackColorImage->setAlpha(from + (to - from) * time / duration);
        co_await frames(1);
    }
    // The loop stops short of the end, and with a duration of 0 doesn't run at all.
    blackColorImage->setAlpha(to);
}

}  // namespace game
