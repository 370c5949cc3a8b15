#pragma once

#include <cstdint>
#include <optional>
#include <string>

// Tells whether a file is the one that was meant. Both read it piece by piece; nothing if it can't
// be read.
namespace engine {

std::optional<uint32_t> crc32OfFile(const std::string& path);
std::optional<std::string> md5OfFile(
    const std::string& path);  // 32 hexadecimal digits, small letters

}  // namespace engine
