#pragma once

#include <string>

#include "engine/core/Signal.h"

namespace engine {

// Opens pages and mails outside the game.
class Browser {
public:
    virtual ~Browser() = default;

    // Only for http, https and mailto.
    virtual void open(const std::string& address) = 0;
    Signal<const std::string&> failed;  // the address, which wasn't opened
};

}  // namespace engine
