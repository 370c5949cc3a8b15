#pragma once

#include <string>

#include "play/SampleGame.h"

namespace world {

// Plays from the first start on, and leaves a picture of each station in a folder.
void playTour(SampleGame& game, const std::string& folder);

}  // namespace world
