#pragma once

#include "shell/lists/QmrListView.h"

namespace game {

// Whatever fills the list anew, it stays where she has scrolled it.
template <class Fill>
void refillInPlace(QmrListViewBase& list, Fill fill) {
    const float place = list.Controller().currentScrollPosition();
    fill();
    list.Controller().ResetCurrentScrollPosition(place);
}

}  // namespace game
