#pragma once

#include <functional>

#include "base/Game.h"

namespace game {

// Something to do later for a screen or a widget, which may be destroyed by then.
struct OwnedAction {
    Ref<Component> owner;
    std::function<void()> action;

    bool isOrphaned() const { return action && !owner; }
    void operator()() const {
        if (owner && action) action();
    }
};

}  // namespace game
