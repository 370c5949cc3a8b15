/*
 * Keeps one open preferences file and opens it anew when the folder root has changed.
 */
#include "base/settings/LocalPreferences.h"

#include <memory>

#include "base/settings/LocalFolders.h"

namespace game {
namespace {

std::string gPath;
std::unique_ptr<engine::Preferences> gOpen;

}  // namespace

engine::Preferences& localPreferences() {
    if (!gOpen || gPath != LocalFolders::preferences()) openLocalPreferences();
    return *gOpen;
}

void openLocalPreferences() {
    using namespace LocalPreferenceKeys;
    std::string path = LocalFolders::preferences();
    gOpen = std::make_unique<engine::Preferences>(path, kDeviceId);
    // Set after the file has opened: if opening throws, the earlier file and its path stay a
    // matching pair.
    gPath = path;
    if (gOpen->wasDamaged() && !gOpen->has(kDeviceId)) gOpen->setInt(kIsDeviceIdLost, 1);
}

}  // namespace game
