#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

namespace game {

// Data that is no text, for the operations that have a form for either. Texts are UTF-8.
using Bytes = std::vector<std::uint8_t>;

inline Bytes toBytes(std::string_view text) {
    return {text.begin(), text.end()};
}
inline std::string toText(const Bytes& bytes) {
    return {bytes.begin(), bytes.end()};
}

}  // namespace game
