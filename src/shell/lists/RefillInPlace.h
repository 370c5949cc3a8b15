#pragma once

#include "shell/lists/QmrListView.h"

namespace game {

// Whatever fills the list anew, it stays where she has scrolled it, or goes on scrolling.
template <class Fill>
void refillInPlace(QmrListViewBase& list, Fill fill) {
    bool& isLeftInPlace = list.Controller().isLeftInPlace;
    Bag filling;  // it may throw
    filling.onEnd([&] { isLeftInPlace = false; });
    isLeftInPlace = true;
    fill();
}

}  // namespace game
