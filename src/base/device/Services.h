#pragma once

#include "base/Connected.h"
#include "engine/platform/services/PlatformServices.h"

namespace game {

// The device's store, browser, notifications and so on; null where there are none.
inline engine::PlatformServices* platformServices() {
    return Connected<engine::PlatformServices>::find();
}

// Outside the game; the player is told when that fails.
inline void openInBrowser(const std::string& address) {
    if (auto* services = platformServices()) services->browser.open(address);
}

}  // namespace game
