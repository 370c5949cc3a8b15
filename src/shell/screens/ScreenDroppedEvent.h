#pragma once

#include <any>
#include <string>

namespace game {

// A request for a screen has come to nothing: that screen is open already, or can't be loaded.
struct ScreenDroppedEvent {
    std::string id;
    std::any argument;
};

}  // namespace game
