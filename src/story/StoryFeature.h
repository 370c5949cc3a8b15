#pragma once

namespace game {

struct Feature;

// Stories and the tutorial.
void installStory(const Feature& feature);

}  // namespace game
