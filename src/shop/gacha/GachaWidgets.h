#pragma once

#include "engine/layout/LayoutLoader.h"

namespace game {

// Makes the gacha's page, list and performance known to the layouts.
void registerGachaWidgets(engine::LayoutLoader& layouts);

}  // namespace game
