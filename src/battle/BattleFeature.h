#pragma once

namespace game {

struct Feature;

// The battle loop.
void installBattle(const Feature& feature);

}  // namespace game
