#pragma once

#include "shell/screens/SceneBase.h"

namespace game {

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

class SceneTitle : public SceneBase {
public:
    Routine<> AwakeAsync() override;
};

class SceneADVViewerMain : public SceneBase {
public:
    Routine<> AwakeAsync() override;
};

// Makes all scenes known to the engine, by their names.
void defineScenes();

}  // namespace game
