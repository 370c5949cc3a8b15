#pragma once

#include "shell/SingletonComponent.h"

namespace game {

// Reminds the player from outside the game. For now nothing is scheduled.
class LocalNotificationManager : public SingletonComponent<LocalNotificationManager> {
public:
    void initialize() {}
};

}  // namespace game
