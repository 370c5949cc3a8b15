#pragma once

#include "engine/io/Preferences.h"

namespace game {

// The small values that this device keeps. Settings have names in SettingSaveData.
engine::Preferences& localPreferences();

}  // namespace game
