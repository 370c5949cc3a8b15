/*
 * Reads the tools' settings and completes addresses that give only a path.
 */
#include "devtools/ToolSettings.h"

#include "base/Game.h"
#include "base/settings/BuildSettings.h"
#include "engine/app/App.h"
#include "engine/core/Log.h"

namespace game {

ToolSettings ToolSettings::load() {
    ToolSettings settings;
    // Logged as it stands if there is no file, since parsing, which can replace it, is then
    // skipped.
    std::string error = "it isn't there";
    auto file = App::get().resources.read("tools.json");
    if (!file || !parseJson(*file, settings, &error)) logError("tools.json can't be used: ", error);
    return settings;
}

std::string toolAddress(const std::string& address) {
    return toolAddress(address, BuildSettings::get().versionServer);
}

std::string toolAddress(const std::string& address, const std::string& server) {
    if (!address.starts_with('/')) return address;
    // The search starts behind "://" so that its slashes don't count. A server without a path is
    // taken whole, because substr stops at the end.
    return server.substr(0, server.find('/', server.find("://") + 3)) + address;
}

}  // namespace game
