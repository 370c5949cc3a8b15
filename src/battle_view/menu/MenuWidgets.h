/*
 * Declares the registration of the battle menu's widgets with a layout loader.
 */
#pragma once

#include "engine/layout/LayoutLoader.h"

namespace game {

void registerMenuWidgets(engine::LayoutLoader& layouts);

}  // namespace game
