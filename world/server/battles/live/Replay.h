#pragma once

#include <boost/json/array.hpp>

#include "server/battles/live/Live.h"

// A live as clients get it, to show it.
namespace world::Replay {

int seconds(const Live& live);  // that showing it takes
json::array teams(const BySide<Team>& teams);
json::array process(const Live& live, const BySide<Team>& teams);

}  // namespace world::Replay
