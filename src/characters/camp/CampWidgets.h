#pragma once

#include "base/Game.h"
#include "engine/layout/LayoutLoader.h"

namespace game {

// Makes what the camp and its dialog are built of known to the layouts.
void registerCampWidgets(LayoutLoader& layouts);

}  // namespace game
