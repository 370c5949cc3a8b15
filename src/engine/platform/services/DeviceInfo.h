#pragma once

#include <cstdint>
#include <string>

namespace engine {

// What the player plays on.
struct DeviceInfo {
    std::string operatingSystem;  // with its version
    std::string name;             // as its owner calls it
    std::string kind;             // "Unknown", "Handheld", "Console" or "Desktop"
    std::string model;
    std::string processor;
    int processorCount = 1;
    int64_t memoryMb = 0;
};

}  // namespace engine
