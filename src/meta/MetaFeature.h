#pragma once

namespace game {

struct Feature;

// Missions, presents, login bonuses, the profile and the settings.
void installMeta(const Feature& feature);

}  // namespace game
