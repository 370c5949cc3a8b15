#pragma once

#include <stdexcept>

namespace world {

// What the random player has found to be wrong with the game.
struct Finding : std::runtime_error {
    using runtime_error::runtime_error;
};

}  // namespace world
