/*
 * Initializes the ResolutionManager on creation, so that on start its scaler resolution can become
 * the reference of each canvas found.
 */
#include "devtools/overlays/DebugScreens.h"

#include "engine/core/Log.h"
#include "engine/ui/Canvas.h"
#include "shell/display/ResolutionManager.h"

namespace game {

void DebugScreens::onCreate() {
    logInfo("DebugScreens");
    ResolutionManager::Instance().Initialize();
}

void DebugScreens::onStart() {
    std::vector<Canvas*> scalers = object().findAll<Canvas>();
    Vec2 resolution = ResolutionManager::Instance().GetScalerResolution();
    logInfo("canvascanvascanvascanvas:", scalers.size(), " (", resolution.x, ", ", resolution.y,
            ")");
    for (Canvas* scaler : scalers) {
        // Set before the parent is activated, so the canvas doesn't show with its old reference.
        scaler->reference = resolution;
        scaler->object().parent()->setActive(true);
    }
}

}  // namespace game
