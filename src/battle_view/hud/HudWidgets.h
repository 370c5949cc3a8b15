#pragma once

#include "engine/layout/LayoutLoader.h"

namespace game {

// What the layouts of the live's display are made of.
void registerHudWidgets(engine::LayoutLoader& layouts);

}  // namespace game
