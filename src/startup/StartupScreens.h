#pragma once

namespace game {

// Names the classes behind the screens from the start to home, and makes their lists known to the
// layouts.
void defineStartupScreens();

}  // namespace game
