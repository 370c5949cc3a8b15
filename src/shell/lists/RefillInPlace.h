#pragma once

#include "shell/lists/QmrListView.h"

namespace game {

// Whatever fills the list anew, it stays where she has scrolled it, or goes on scrolling.
template <class Fill>
void refillInPlace(QmrListViewBase& list, Fill fill) {
    list.Controller().isLeftInPlace = true;
    fill();
    list.Controller().isLeftInPlace = false;
}

}  // namespace game
