#pragma once

#include "shell/Feature.h"

namespace game {

// Both maps and their dialogs.
void installMaps(const Feature& feature);

}  // namespace game
