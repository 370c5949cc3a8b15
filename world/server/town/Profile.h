#pragma once

#include <cstddef>
#include <string>

namespace world {

constexpr size_t kLongestMessage = 45;

// A text that others will read: not empty, of so many UTF-16 units at most, and without forbidden
// words. Throws otherwise.
const std::string& checkedText(const std::string& text, size_t longest);
// The same for a name, which also has something to see, and one line.
const std::string& checkedName(const std::string& name, size_t longest);

}  // namespace world
