#pragma once

#include <algorithm>
#include <cmath>
#include <string>

#include "engine/ui/Canvas.h"
#include "shell/lists/QmrListView.h"

namespace game {

// A list that shows one character at a time and never rests between two. Its records have an
// mAgentId. Register it with registerList, and give it style="pager" and its `interval`; it turns
// its pages by itself when it is dragged.
template <class TData, class TContext = QmrListViewNullContext>
class CharacterPager : public QmrListView<TData, TContext> {
public:
    // Stands on her page, or else on the first, before anything is drawn again.
    void showPages(std::vector<TData> pages, const std::string& agentId) {
        this->cellData = std::move(pages);
        auto page = static_cast<float>(std::max(0, indexOf(agentId)));
        // Unseen on its way there: with no records, no cell is filled for a page that it passes.
        pages = std::exchange(this->cellData, {});
        this->Controller().ResetCurrentScrollPosition(page);
        this->SetUpScroll(std::move(pages));
    }
    int indexOf(const std::string& agentId) const {  // -1: she has no page
        auto page = std::ranges::find(this->cellData, agentId, &TData::mAgentId);
        return page == this->cellData.end() ? -1 : static_cast<int>(page - this->cellData.begin());
    }
    const TData* selected() const {  // null while it is empty
        auto index = static_cast<size_t>(this->Controller().getSelectindex(0));
        if (this->cellData.empty()) return nullptr;
        return &this->cellData[index < this->cellData.size() ? index : 0];
    }

    void OnScrollButton(int vec) { scrollBy(vec, 0.5f); }
    void scrollBy(int vec, float duration) {
        this->Controller().ScrollBy(static_cast<float>(vec), duration);
    }

    void onStart() override {
        receive<ReachedAutoScrollValueEvent>(this->life(), [this](const auto& event) {
            if (event.controller == &this->Controller()) OnScrollButton(event.direction);
        });
    }
    // A finger that stood still before it let go leaves a list where it is.
    void onLateUpdate(const Tick& tick) override {
        QmrListViewBase::onLateUpdate(tick);
        auto& controller = this->Controller();
        float position = controller.currentScrollPosition(), page = std::nearbyint(position);
        if (controller.IsMoving() || position == page) return;
        if (std::abs(position - page) < 0.001f) return controller.ResetCurrentScrollPosition(page);
        scrollBy(0, controller.snap.Duration);
    }
};

}  // namespace game
