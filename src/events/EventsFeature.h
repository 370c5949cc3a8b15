#pragma once

namespace game {

struct Feature;

// Raids, VS lives, the festival and the world live.
void installEvents(const Feature& feature);

}  // namespace game
