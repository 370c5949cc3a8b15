#pragma once

#include "base/Game.h"
#include "engine/layout/LayoutLoader.h"

namespace game {

// Makes the widgets of training, of a girl's details and of the picture book known to the layouts.
void registerGrowthWidgets(LayoutLoader& layouts);

}  // namespace game
