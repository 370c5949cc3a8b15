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

// The largest window that the shows' scenes fill as they are. Beyond that, the lines end too soon.
constexpr Vec2 kShowFills{2800, 1920};

}  // namespace game
