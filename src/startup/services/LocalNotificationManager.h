#pragma once

#include "base/SingletonComponent.h"

namespace game {

// Reminds the player of what the town will have ready, for as long as the game is in the
// background.
class LocalNotificationManager : public SingletonComponent<LocalNotificationManager> {
public:
    void initialize();  // acts once
    void OnApplicationPause(bool isPaused);

private:
    void ApplicationToBackground();

    bool mIsInitialized = false;
};

}  // namespace game
