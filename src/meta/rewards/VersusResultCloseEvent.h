#pragma once

namespace game {

// The result of a VS live has been closed, and the player stays on the screen beneath it.
struct VersusResultCloseEvent {};

}  // namespace game
