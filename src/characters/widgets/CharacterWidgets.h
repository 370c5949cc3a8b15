#pragma once

#include "base/Game.h"
#include "engine/layout/LayoutLoader.h"

namespace game {

// Makes what every screen of characters uses known to the layouts, with CharacterWidgets.xml.
void registerCharacterWidgets(LayoutLoader& layouts);

}  // namespace game
