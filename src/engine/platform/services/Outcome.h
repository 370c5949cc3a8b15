#pragma once

namespace engine {

// How something ended that the player was asked outside the game.
enum class Outcome { Done, Cancelled, Failed };

}  // namespace engine
