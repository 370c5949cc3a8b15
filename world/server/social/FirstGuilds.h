#pragma once

#include "server/social/Society.h"

namespace world {

// The guilds and neighbours with which each world begins, from data/guilds.json.
const Society::Content& firstGuilds();

}  // namespace world
