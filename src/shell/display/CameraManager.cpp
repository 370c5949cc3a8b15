/*
 * Switches the battle's camera on and off beside the interface's, and gives the interface's camera
 * its glow when that is first asked for.
 */
#include "shell/display/CameraManager.h"

#include "engine/core/Object.h"
#include "shell/display/Bloom2.h"
#include "shell/display/ResolutionManager.h"

namespace game {

void CameraManager::Init() {
    camera->setEnabled(true);
    battleCamera->setEnabled(false);
}

void CameraManager::ChangeBattleCamera() {
    battleCamera->setEnabled(true);
}

void CameraManager::ScreenCamera() {
    // A second call would take back a frame request twice, since SetFrame() counts.
    if (!isBattleCamera()) return;
    ResolutionManager::Instance().SetFrame(false);
    battleCamera->setEnabled(false);
}

void CameraManager::SetBloom2(bool on) {
    auto* bloom = camera->object().get<Bloom2>();
    if (!bloom) {
        if (!on) return;
        bloom = &camera->object().add<Bloom2>();
        bloom->SetParam({.Threshold = 0.93f, .SoftThreshold = 0.103f, .Intensity = 2});
    }
    // Replaces whatever SetBloom2Iteration() set during an earlier glow.
    if (on) bloom->SetIteration(2);
    bloom->setEnabled(on);
}

void CameraManager::SetBloom2Iteration(int count) {
    if (auto* bloom = camera->object().get<Bloom2>()) bloom->SetIteration(count);
}

}  // namespace game
