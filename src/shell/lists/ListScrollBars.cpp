#include "shell/lists/ListScrollBars.h"

#include "engine/core/Object.h"
#include "engine/ui/Stage.h"

namespace game {
namespace {

constexpr float kShortest = 0.2f;  // of the track, while nothing is pulled past an end

}  // namespace

void ScrollBarBase_ForQMRListView::onArrange(DrawState& state) {
    if (!controller || !imageCurrentBar) return;
    bool isFlat = controller->directionOfRecognize == QmrListViewScrollController::Horizontal;
    Vec2 view = controller->cellViewSize(), use = controller->cellUseSize();
    float shown = isFlat ? view.x / std::max(use.x, 1.f) : view.y / std::max(use.y, 1.f);
    float length = std::clamp(shown, kShortest, 1.f), from = 0;
    if (int rows = controller->dataCount(); rows >= 2) {
        from = (1 - length) * controller->currentScrollPosition() / static_cast<float>(rows - 1);
    } else {
        state.alpha = 0;  // there is nowhere to scroll to
    }
    // Past an end, the thumb is pressed against it.
    float start = std::clamp(from, 0.f, 1.f), end = std::clamp(from + length, 0.f, 1.f);
    Layout& thumb = imageCurrentBar->layout;
    thumb.anchorMin = isFlat ? Vec2{start, 0} : Vec2{0, 1 - end};
    thumb.anchorMax = isFlat ? Vec2{end, 1} : Vec2{1, 1 - start};
    thumb.position = thumb.size = {};
}

void ScrollBarCtrl::onArrange(DrawState& state) {
    if (view) view->isElastic = view->visiblePart().y < 1;
    ScrollBar::onArrange(state);
}

}  // namespace game
