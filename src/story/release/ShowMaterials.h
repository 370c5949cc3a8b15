#pragma once

#include <memory>

#include "base/Game.h"
#include "engine/gfx/Material.h"

namespace game {

// Lights a picture's whole shape in "_Color", as strongly as that colour's alpha says.
std::shared_ptr<Material> makeEmissionMaterial();

// Colours a picture's white with that of "_LineColor0" to "_LineColor2" which "_DrawLine" names,
// and its two grays with the others.
std::shared_ptr<Material> makeLineMaterial();

// While a show is on, its scenes grow with a window that is very wide or upright, so as to fill it.
void fillWindow(Bag& shown, std::vector<Object*> scenes);

}  // namespace game
