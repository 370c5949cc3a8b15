#pragma once

#include <array>
#include <string>

namespace world {

class Master;
class Player;

constexpr int kTeams = 3;  // everyday, raids and VS, from 1
// Agent ids at the positions from left to right; "" is an empty one. The middle is the centre.
using TeamMembers = std::array<std::string, 5>;

void formTeam(Player& player, int team, const TeamMembers& members);

// How strong every girl is with what she wears, each team, and all of them together.
void reckonStrength(Player& player, const Master& master);

}  // namespace world
