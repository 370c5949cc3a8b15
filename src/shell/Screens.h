#pragma once

namespace game {

// Names the class behind each screen's id.
void defineScreens();

}  // namespace game
