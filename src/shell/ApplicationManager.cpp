/*
 * Brings the application to its first scene: keeps the listed objects alive, sets the frame rate,
 * connects the back key and readies the display before a scene opens. The game and the ADV viewer
 * share these steps and differ in frame rate, opening scene and the further managers they start.
 */
#include "shell/ApplicationManager.h"

#include "engine/io/Files.h"
#include "engine/platform/Platform.h"
#include "engine/platform/services/PlatformServices.h"
#include "engine/ui/Ui.h"
#include "pool/DataPoolManager.h"
#include "shell/BuildSettings.h"
#include "shell/CameraManager.h"
#include "shell/LocalFolders.h"
#include "shell/ResolutionManager.h"
#include "shell/SceneManager.h"
#include "shell/ScreenManager.h"

namespace game {
namespace {

template <class Boot>
void beginBoot(Boot& boot, int frameRate) {
    for (const Ref<Object>& object : boot.dontdestroy) {
        if (object) object->isPersistent = true;
    }
    Engine::get().targetFrameRate = frameRate;
}

}  // namespace

void AndroidBackKey::Initialize() {
    Ui::get().platform.key.on(life(), [](const KeyEvent& event) {
        if (event.key == Key::Back && !event.isDown) ScreenManager::Instance().OnBackKey();
    });
}

void ApplicationManager::onStart() {
    beginBoot(*this, 30);
    // Without platform services the start goes on untracked.
    if (auto* services = DataPoolManager::Instance().platformServices) {
        services->tracking.start(BuildSettings::get().attribution.appToken);
    }
    backkey->Initialize();
    ResolutionManager::Instance().Initialize();
    CameraManager::Instance().Init();
    SceneManager::Instance().InitializeScene(SceneName::INITIALIZE);
}

int64_t ApplicationManager::GetAvailableStorageMb() {
    // The shift by 20 bits turns bytes into whole megabytes, rounding down: 5,000,000 bytes give
    // 4. Unknown free space counts as 0.
    return static_cast<int64_t>(files::freeSpace(LocalFolders::cache()).value_or(0) >> 20);
}

void ApplicationManager_ForADVViewer::onStart() {
    beginBoot(*this, 60);
    backkey->Initialize();
    ResolutionManager::Instance().Initialize();
    SceneManager::Instance().InitializeScene("SceneADVViewerMain");
}

}  // namespace game
