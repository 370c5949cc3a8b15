#pragma once

namespace game {

struct Feature;

// Widgets and dialogs that read the pool and serve several features.
void installCommon(const Feature& feature);

}  // namespace game
