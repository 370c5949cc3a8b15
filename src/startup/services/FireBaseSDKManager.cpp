#include "startup/services/FireBaseSDKManager.h"

#include "base/device/Services.h"

namespace game {

Routine<bool> FireBaseSDKManager::Init() {
    auto* services = platformServices();
    if (sIsStarted || !services) co_return sIsStarted;
    sIsStarted = co_await services->push.start();
    if (sIsStarted) services->push.subscribe("/topics/all");
    co_return sIsStarted;
}

}  // namespace game
