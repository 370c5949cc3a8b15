#pragma once

namespace game {

// Asks the home screen to show its badges anew.
struct HomeViewUpdateEvent {};

}  // namespace game
