/*
 * Starts the push service and subscribes to the topic for all; the flag is set after a successful
 * start, so a failed one can be repeated.
 */
#include "startup/services/FireBaseSDKManager.h"

#include "base/device/Services.h"

namespace game {

Routine<bool> FireBaseSDKManager::Init() {
    auto* services = platformServices();
    if (sIsStarted || !services) co_return sIsStarted;
    if (co_await services->push.start()) OnCompleteInitialize();
    co_return sIsStarted;
}

void FireBaseSDKManager::OnCompleteInitialize() {
    platformServices()->push.subscribe("/topics/all");
    sIsStarted = true;
}

}  // namespace game
