#pragma once

#include <climits>
#include <functional>

#include "base/Game.h"

namespace game {

// One control of the debug panel.
struct PanelEntry {
    enum Kind { Button, Flag, Number };
    struct Control {
        Kind kind = Button;
        std::function<void()> press;
        std::function<int()> get;
        std::function<void(int)> set;
        int least = INT_MIN, most = INT_MAX;
        bool closesPanel = false;  // for what it brings up lies behind it
    };

    const char *name, *category, *label;
    int sort;  // within its category
    Control control;
};

}  // namespace game
