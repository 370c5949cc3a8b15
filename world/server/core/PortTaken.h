#pragma once

#include <cstdint>
#include <stdexcept>
#include <string>

namespace world {

// Thrown by a server whose port another program has.
struct PortTaken : std::runtime_error {
    explicit PortTaken(uint16_t taken)
        : std::runtime_error("port " + std::to_string(taken) + " is taken"), port(taken) {}
    const uint16_t port;
};

}  // namespace world
