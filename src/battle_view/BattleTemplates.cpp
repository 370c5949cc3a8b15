/*
 * Loads battle layouts by name, builds them under a parent and points them at the battle camera.
 * Building waits for the load, then turns a LayoutError into a log entry and a null result, so
 * callers must test what they get.
 */
#include "battle_view/BattleTemplates.h"

#include "assets/loading/DataLoader.h"
#include "base/addresses/AppDefine.h"
#include "engine/core/Log.h"
#include "engine/layout/LayoutError.h"
#include "engine/ui/Canvas.h"
#include "shell/display/CameraManager.h"

namespace game {

Routine<TemplatePtr> loadBattleTemplate(std::string name) {
    return DataLoader::AssetDataLoadAsync<TemplatePtr>(AppDefine::getResourcePathBattleAsset(name));
}

Routine<Ref<Object>> instantiateBattleTemplate(std::string name, Ref<Object> parent,
                                               std::function<void(Object&)> prepare) {
    TemplatePtr layout = co_await loadBattleTemplate(std::move(name));
    try {
        if (layout && parent) co_return &layout->instantiate(*parent, prepare);
    } catch (const LayoutError& error) {
        logError(error.what());
    }
    co_return nullptr;
}

void showWithBattleCamera(Object& root) {
    // Both searches run once, so whatever is added below the root later needs another call.
    for (SortGroup* group : root.findAll<SortGroup>())
        group->camera = CameraManager::Instance().battleCamera;
    for (Canvas* canvas : root.findAll<Canvas>()) canvas->fit();
}

}  // namespace game
