#pragma once

namespace game {

struct Feature;

// The girls: their pictures and voices.
void installCharacters(const Feature& feature);

}  // namespace game
