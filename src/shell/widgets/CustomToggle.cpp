#include "shell/widgets/CustomToggle.h"

namespace game {

void CustomToggle::setOn(bool on) {
    ison = on;
    if (onbutton) onbutton->setActive(on);
}

void CustomToggle::Initialize() {
    setOn(ison);
}

void CustomToggleGroup::Initialize(int index) {
    if (toggles.empty()) {
        auto found = object().findAll<CustomToggle>();
        toggles.assign(found.begin(), found.end());
    }
    mToggles.clear();
    for (int i = 0; i < static_cast<int>(toggles.size()); ++i) {
        toggles[i]->Initialize();
        if (auto* button = toggles[i]->object().get<Button>()) {
            button->onClick(mToggles, [this, i] { SetToggleOn(i); });
        }
    }
    SetToggleOn(index);
}

void CustomToggleGroup::SetToggleOn(int index) {
    for (int i = 0; i < static_cast<int>(toggles.size()); ++i) {
        if (toggles[i]) toggles[i]->setOn(i == index);
    }
    if (index >= 0 && index < static_cast<int>(toggles.size())) selected = index;
}

}  // namespace game
