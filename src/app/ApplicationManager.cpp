/*
 * Starts the client on its first frame, in a full form and in one for the story viewer. Both go
 * through beginBoot, then switch on the back key, set up the resolution and ask SceneManager for
 * their first scene. The full one also starts tracking and the cameras before that.
 */
#include "app/ApplicationManager.h"

#include "base/device/Services.h"
#include "base/settings/BuildSettings.h"
#include "base/settings/LocalFolders.h"
#include "engine/platform/Platform.h"
#include "engine/ui/Ui.h"
#include "shell/display/CameraManager.h"
#include "shell/display/ResolutionManager.h"
#include "shell/screens/SceneManager.h"
#include "shell/screens/ScreenManager.h"
#include "shop/purchase/TestStoreSheet.h"

namespace game {
namespace {

// A template because the two boot classes have lists of the same names but no common class that
// declares them. Empty entries are skipped.
template <class Boot>
void beginBoot(Boot& boot, int frameRate) {
    for (const auto* objects : {&boot.dontdestroy, &boot.debugdontdestroy}) {
        for (const Ref<Object>& object : *objects) {
            if (object) object->isPersistent = true;
        }
    }
    Engine::get().targetFrameRate = frameRate;
}

}  // namespace

void AndroidBackKey::Initialize() {
    // A field in which she types may have used it up at the press.
    Ui::get().platform.key.on(life(), [this](const KeyEvent& event) {
        if (event.key != Key::Back || event.isDown) return;
        if (takenByTools && takenByTools()) return;
        // One release has one taker at most: the tools, then the store sheet, and only then the
        // screens.
        if (!TestStoreSheet::Instance().takeBackKey()) ScreenManager::Instance().OnBackKey();
    });
}

void ApplicationManager::onStart() {
    beginBoot(*this, 30);
    // Without platform services the boot goes on, just without tracking.
    if (auto* services = platformServices()) {
        services->tracking.start(BuildSettings::get().attribution.appToken);
    }
    backkey->Initialize();
    ResolutionManager::Instance().Initialize();
    CameraManager::Instance().Init();
    SceneManager::Instance().InitializeScene(SceneName::INITIALIZE);
}

int64_t ApplicationManager::GetAvailableStorageMb() {
    return LocalFolders::freeMegabytes();
}

void ApplicationManager_ForADVViewer::onStart() {
    beginBoot(*this, 60);
    backkey->Initialize();
    ResolutionManager::Instance().Initialize();
    SceneManager::Instance().InitializeScene("SceneADVViewerMain");
}

}  // namespace game
