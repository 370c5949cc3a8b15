#pragma once

#include "base/Game.h"
#include "engine/layout/LayoutLoader.h"

namespace game {

// Makes the parts of the release show known to its layout.
void registerReleaseWidgets(LayoutLoader& layouts);

}  // namespace game
