#pragma once

#include "server/Methods.h"

namespace world {

class Accounts;

// What the debug panel asks for: a raid at once, and a VIP level for ten prisms.
void addDebugMethods(Methods& methods);
// "sample/create", which needs no session: the id of the named device's player.
json::object samplePlayer(const Accounts& accounts,
                          const std::vector<std::optional<std::string>>& arguments);

}  // namespace world
