/*
 * Splits attribute text at whitespace into a list of words or a fixed count of doubles, and
 * reports text that falls short as an exception that quotes it.
 */
#pragma once

#include <array>
#include <iterator>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>
#include <string>
#include <vector>

// Reading the attributes of the sources.
namespace art {

[[noreturn]] inline void fail(const std::string& what) {
    throw std::runtime_error(what);
}

inline std::vector<std::string> words(const std::string& text) {
    std::istringstream stream(text);
    return {std::istream_iterator<std::string>(stream), {}};
}

template <size_t N>
std::array<double, N> numbers(pugi::xml_attribute attribute) {
    std::istringstream stream(attribute.value());
    std::array<double, N> result;
    // A missing attribute reads as empty text, so it fails at its first number.
    for (double& number : result)
        if (!(stream >> number))
            fail("\"" + std::string(attribute.value()) + "\" should be " + std::to_string(N) +
                 " numbers");
    return result;
}

}  // namespace art
