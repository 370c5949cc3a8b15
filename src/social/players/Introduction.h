#pragma once

#include <string>

#include "base/Game.h"
#include "engine/ui/Label.h"

namespace game {

// What a player has written, for a place of so many lines: the breaks beyond them become spaces.
std::string inLines(std::string words, int most);
// A guild's or a player's own words. New ones have none, and that is said.
void showIntroduction(Label& label, const std::string& introduction);

}  // namespace game
