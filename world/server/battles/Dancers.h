#pragma once

#include <vector>

#include "server/battles/live/Live.h"

namespace world {
struct Neighbour;
}

// Who enters a live, from the tables and from what a player has.
namespace world::Dancers {

Team ofPlayer(const Player& player, const Master& master, int team);
// The girls with whom everybody begins, as they are on the first day.
Team ofBeginner(const Master& master);
// A mayor whom nobody plays: her favourite and four friends.
Team ofNeighbour(const Master& master, const Neighbour& mayor);
int powerOfTeam(const Neighbour& mayor);  // a share of that of all her girls
// What an event's rival shows: her landmark, and four buildings that are usual at her level.
json::array buildingsOf(const Dancer& rival, const Master& master);
// Event skills hold in the lives of their event alone.
enum class Event { Versus = 1, Raid = 3 };
void addEventSkills(Team& team, const Master& master, Event event, std::int64_t now);
Dancer ofEnemy(const Master& master, const json::object& enemy);

// The first in the centre, the others ever further from it.
Team lineUp(std::vector<Dancer> dancers);

}  // namespace world::Dancers
