#pragma once

#include <string>
#include <vector>

namespace world {

// Where the pool and the files of the server in that folder disagree about the player's rank,
// money, prisms, items, buildings, girls or teams. A line for each difference:
//     items 40102: num is 3 in the pool, 5 on the server
//     equips 17: only on the server
// None while nobody is logged in. Ask when no call is under way, for the server saves before it
// answers; after an answer that was lost and not asked for again, only a new login sets it right.
std::vector<std::string> differencesFromServer(const std::string& serverFolder);

}  // namespace world
