#pragma once

#include "base/Connected.h"
#include "engine/core/Log.h"
#include "engine/platform/services/PlatformServices.h"

namespace game {

// The device's store, browser, notifications and so on; null where there are none.
inline engine::PlatformServices* platformServices() {
    return Connected<engine::PlatformServices>::find();
}

// Outside the game; a failure is logged.
inline void openInBrowser(const std::string& address) {
    auto* services = platformServices();
    if (!services || !services->browser.open(address)) engine::logError("a page can't be opened");
}

}  // namespace game
