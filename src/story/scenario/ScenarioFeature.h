#pragma once

namespace game {

struct Feature;

// The screens that play and list stories, with their widgets.
void installScenarios(const Feature& feature);

}  // namespace game
