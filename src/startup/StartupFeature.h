#pragma once

namespace game {

struct Feature;

// From the logos over the title to the town, and the town itself.
void installStartup(const Feature& feature);

}  // namespace game
