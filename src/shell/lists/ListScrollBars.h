#pragma once

#include "engine/ui/Scroll.h"
#include "shell/lists/QmrListViewScrollController.h"

namespace game {

// Shows where a list stands, as a thumb inside its own rectangle.
class ScrollBarBase_ForQMRListView : public Component {
public:
    Ref<QmrListViewScrollController> controller;
    Ref<Object> imageCurrentBar;  // the thumb

    // It follows that list from the next drawing on.
    void setReadyController(QmrListViewScrollController& list) { controller = &list; }

    void onArrange(DrawState&) override;
};

// The bar of an ordinary scroll view, which can't be pulled while all of it shows.
class ScrollBarCtrl : public ScrollBar {
public:
    void onArrange(DrawState& state) override;
};

}  // namespace game
