#pragma once

#include <stdexcept>

namespace engine {

// A mistake in a layout: the text names the file, the line and what is wrong there.
class LayoutError : public std::runtime_error {
public:
    using std::runtime_error::runtime_error;
};

}  // namespace engine
