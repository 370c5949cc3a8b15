#pragma once

#include <string>

#include "base/settings/LocalPreferences.h"

namespace game {

// Where the device id is kept: among the preferences, which write every change at once.
class UUIDSaveLocalFileAccess {
public:
    static bool HasKey(const std::string& key) { return localPreferences().has(key); }
    static std::string GetString(const std::string& key) { return localPreferences().getText(key); }
    static void SetString(const std::string& key, const std::string& value) {
        localPreferences().setText(key, value);
    }
    static bool Save() { return localPreferences().save(); }  // false if it can't be written
    // Whether the next start will find it. What couldn't be written is tried again.
    static bool IsSaved(const std::string& key) {
        return localPreferences().isOnDisk(key) || (HasKey(key) && Save());
    }
};

}  // namespace game
