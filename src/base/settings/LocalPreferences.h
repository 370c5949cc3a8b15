#pragma once

#include "engine/io/Preferences.h"

namespace game {

// The small values that this device keeps. Settings have names in SettingSaveData.
engine::Preferences& localPreferences();

// Reads them, as every start does. Throws UnusableFile if they are there and can't be read; where
// they are damaged, the device id outlasts them.
void openLocalPreferences();

namespace LocalPreferenceKeys {
inline constexpr const char* kDeviceId = "ID";  // enciphered
// 1 once the id has gone with a damaged file, until the player has been told.
inline constexpr const char* kIsDeviceIdLost = "ID_LOST";
}  // namespace LocalPreferenceKeys

}  // namespace game
