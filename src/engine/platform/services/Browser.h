#pragma once

#include <string>

namespace engine {

// Opens pages and mails outside the game.
class Browser {
public:
    virtual ~Browser() = default;

    // Only for http, https and mailto; false if it is something else or can't be opened.
    virtual bool open(const std::string& address) = 0;
};

}  // namespace engine
