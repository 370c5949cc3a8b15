#pragma once

#include "engine/layout/LayoutLoader.h"

namespace game {

// Makes the widgets of the mission screens known to the layouts; after those of the login bonuses.
void registerMissionWidgets(engine::LayoutLoader& layouts);

}  // namespace game
