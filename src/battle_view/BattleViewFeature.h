#pragma once

namespace game {

struct Feature;

// What is seen of a battle: the field, its effects and the HUD.
void installBattleView(const Feature& feature);

}  // namespace game
