#pragma once

#include "base/Game.h"

namespace game {

// Starts the messages that reach all players, once per process.
class FireBaseSDKManager {
public:
    static Routine<bool> Init();  // false: this device can't; the next start-up tries again

private:
    static void OnCompleteInitialize();

    static inline bool sIsStarted = false;
};

}  // namespace game
