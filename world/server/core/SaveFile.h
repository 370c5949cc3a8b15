#pragma once

#include <stdexcept>
#include <string>
#include <string_view>

#include "engine/io/Files.h"

namespace world {

// What isn't on the disk hasn't happened, and the player is told why.
struct NotSaved : std::runtime_error {
    using runtime_error::runtime_error;
};

inline void saveFile(const std::string& path, std::string_view text) {
    if (!engine::files::write(path, text)) throw NotSaved(path + " can't be saved");
}

}  // namespace world
