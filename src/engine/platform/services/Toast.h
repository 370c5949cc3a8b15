#pragma once

#include <string>

namespace engine {

// The phone's own short message, which goes away by itself and takes no touch.
class Toast {
public:
    virtual ~Toast() = default;
    virtual void show(const std::string& text) = 0;
};

}  // namespace engine
