#pragma once

#include <charconv>
#include <optional>
#include <span>
#include <string>
#include <string_view>

namespace engine {

// Nothing unless all of the text is a whole number that fits.
template <class Number = int>
std::optional<Number> parseWhole(std::string_view digits) {
    Number number = 0;
    const char* end = digits.data() + digits.size();
    auto [stop, error] = std::from_chars(digits.data(), end, number);
    return error == std::errc{} && stop == end ? std::optional(number) : std::nullopt;
}

// Two for each byte, with small letters.
inline std::string hexDigits(std::span<const unsigned char> bytes) {
    std::string digits;
    for (unsigned char byte : bytes) {
        for (int nibble : {byte >> 4, byte & 15}) digits += "0123456789abcdef"[nibble];
    }
    return digits;
}

}  // namespace engine
