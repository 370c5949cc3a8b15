#pragma once

namespace engine {

// For those who tell what the program was built with.
inline constexpr const char* kEngineVersion = "1.0.0";

}  // namespace engine
