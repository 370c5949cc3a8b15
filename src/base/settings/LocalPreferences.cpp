#include "base/settings/LocalPreferences.h"

#include <memory>

#include "base/settings/LocalFolders.h"

namespace game {

engine::Preferences& localPreferences() {
    static std::string openPath;
    static std::unique_ptr<engine::Preferences> open;
    if (std::string path = LocalFolders::preferences(); !open || path != openPath) {
        open = std::make_unique<engine::Preferences>(path);
        openPath = path;
    }
    return *open;
}

}  // namespace game
