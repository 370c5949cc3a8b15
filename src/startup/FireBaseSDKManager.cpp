/*
 * Starts the push service and subscribes to a common topic; after a success later calls return
 * true at once, after a failure they try again.
 */
#include "startup/FireBaseSDKManager.h"

#include "engine/platform/services/PlatformServices.h"
#include "pool/DataPoolManager.h"

namespace game {

Routine<bool> FireBaseSDKManager::Init() {
    auto* services = DataPoolManager::Instance().platformServices;
    if (sIsStarted || !services) co_return sIsStarted;
    sIsStarted = co_await services->push.start();
    if (sIsStarted) services->push.subscribe("/topics/all");
    co_return sIsStarted;
}

}  // namespace game
