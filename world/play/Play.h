#pragma once

#include "app/Boot.h"

namespace world {

// The game in its sample world: `play FOLDER` keeps everything in that folder and goes on from
// there, or joins a world that is running already; `play FOLDER PICTURES` plays tours by itself and
// leaves pictures of them.
int play(int argc, char** argv, game::Boot::Install tools = nullptr);

}  // namespace world
