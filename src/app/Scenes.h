#pragma once

#include "shell/screens/SceneBase.h"

namespace game {

// Stops all that goes on for a player, and forgets her; for when her scene is gone.
void endPlay();

// Resets the process and runs the start-up steps.
class SceneInitialize : public SceneBase {
public:
    Routine<> AwakeAsync() override;
};

// The game itself.
class SceneMain : public SceneBase {
public:
    Routine<> AwakeAsync() override;
    void Initialize() override;
};

// Nobody asks for it, and two of its screens are not part of the game.
class SceneTitle : public SceneBase {
public:
    Routine<> AwakeAsync() override;
};

class SceneADVViewerMain : public SceneBase {
public:
    Routine<> AwakeAsync() override;
};

// Makes a scene known to the engine: its root, and a place for its screens.
template <class Root>
void defineScene(const char* name, auto... arguments) {
    Engine::get().defineScene(name, [=](Object& scene) {
        Object& screens = scene.add("screenparent");
        scene.add("root").add<Root>(arguments...).screenparent = &screens;
    });
}
// All those of the game.
void defineScenes();

}  // namespace game
