#pragma once

#include "base/SingletonComponent.h"
#include "engine/ui/Stage.h"

namespace game {

// Holds the three cameras: of the interface, of the battle behind it, and of the network error
// dialog over it.
class CameraManager : public SingletonComponent<CameraManager> {
public:
    Ref<Camera> camera, battleCamera, dialogcamera;

    void Init();
    void ChangeBattleCamera();
    void ScreenCamera();
    bool isBattleCamera() const { return battleCamera && battleCamera->isEnabled(); }

    // The glow of release and piece shows, on all that the interface's camera draws.
    void SetBloom2(bool on);
    void SetBloom2Iteration(int count);
};

}  // namespace game
