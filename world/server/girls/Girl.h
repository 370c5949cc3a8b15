#pragma once

#include <array>
#include <string>

#include "server/Methods.h"

// What all methods that change a girl have in common:
//
//     const json::object& girl = girlOf(call, call.text(0));
//     call.player.edit("agents", call.text(0))["awaken"] = ...;
//     reckonAnew(call);
namespace world {

// The player's record of her. Refuses the call if she isn't there.
const json::object& girlOf(const Call& call, const std::string& agent);

// After any change of a girl or a team: their power, and the player's "allpower".
void reckonAnew(Call& call);

// Refuses the call unless the player's level has opened that row of "permission".
void needPermission(const Call& call, const std::string& permission, int refusal);

// Equipment ids by slot; "" is an empty one.
using Buildings = std::array<std::string, 9>;
Buildings buildingsOf(const json::object& girl);
// She wears exactly these from now on, and is reckoned anew. Refuses a building that isn't there,
// is named twice, is worn by another girl or is above the player's rank, and any change of her
// landmark.
void wearBuildings(Call& call, const std::string& agent, const Buildings& buildings);

}  // namespace world
