/*
 * Brings the development build into a named test scene, waits until it can be used, and finds
 * components there by type and object name.
 */
#pragma once

#include "devtools/scenes/TestScenes.h"
#include "devtools/ToolsWorld.h"

// The development build in one of its test scenes.
struct ScenesWorld : ToolsWorld {
    void enter(const std::string& scene) {
        game::SceneManager::Instance().SetScene(scene);
        arriveIn(scene);
    }
    void arriveIn(const std::string& scene) {
        // The scene's name alone is not enough: loading and the fade mask must be over too, or the
        // test's next tap could come too early.
        waitFor(scene, [&] {
            return engine::Engine::get().scene()->name == scene &&
                   !game::SceneManager::Instance().CheckLoading() && !fades.CheckMaskEnabled();
        });
    }
    template <class T>
    T& the(const std::string& name = "") const {
        engine::Object* scene = engine::Engine::get().scene();
        return *(name.empty() ? scene : scene->findByName(name))->find<T>();
    }
    std::string textOf(const std::string& name) const { return the<engine::Label>(name).text(); }
};
