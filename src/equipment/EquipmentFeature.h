#pragma once

namespace game {

struct Feature;

// The buildings that the girls wear.
void installEquipment(const Feature& feature);

}  // namespace game
