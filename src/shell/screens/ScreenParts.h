#pragma once

#include <string>

#include "shell/screens/ScreenBase.h"

namespace game {

// What the root of a screen's layout names by id, for the screen to take over:
//
//     <Screen renderers="sparks figure" open="slideIn" close="slideOut">
class ScreenParts : public Component {
public:
    std::string renderers;    // sorted right above the screen, in this order
    std::string open, close;  // window animations

    // Throws a LayoutError for a name that is missing.
    void giveTo(ScreenBase& screen) const;
};

}  // namespace game
