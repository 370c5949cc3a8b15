#pragma once

#include "base/Game.h"
#include "engine/layout/LayoutLoader.h"

namespace game {

// Makes the screens of raids known, with their lists and parts.
void installRaids(LayoutLoader& layouts);

}  // namespace game
