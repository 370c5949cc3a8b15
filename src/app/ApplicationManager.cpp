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
    Platform& platform = Ui::get().platform;
    platform.composing.on(life(), [this](const Composition& composition) {
        mIsComposing = !composition.text.empty();
    });
    platform.key.on(life(), [this](const KeyEvent& event) {
        if (event.key != Key::Back) return;
        if (event.isDown) {
            if (!event.isRepeat) mIsForComposing = mIsComposing;
            return;
        }
        // It has taken back what an input method was composing, and closes nothing besides.
        if (std::exchange(mIsForComposing, false)) return;
        if (takenByTools && takenByTools()) return;
        if (!TestStoreSheet::Instance().takeBackKey()) ScreenManager::Instance().OnBackKey();
    });
}

void ApplicationManager::onStart() {
    beginBoot(*this, 30);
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
