#pragma once

#include "shell/lists/QmrListView.h"

namespace game {

// A list that can also be moved by buttons, go on by itself, or lose its ends.
template <class TData>
class SteeredList : public QmrListView<TData> {
public:
    void AutoScrollSetting(bool ison) {
        this->Controller().SetAutoScroll(ison ? 3 : 0, kScrollTime);
    }
    void LoopLisSetting(bool ison) { this->SetLoop(ison); }
    void OnScrollButton(float vec) { this->Controller().ScrollBy(vec, kScrollTime); }

private:
    static constexpr float kScrollTime = 0.3f;
};

}  // namespace game
