/*
 * Turns a click on one toggle into a choice for its whole group. The toggle shows itself as on,
 * then asks its group to select it, and the group shows its listed toggles again, on for the
 * chosen one and off for the others. A toggle learns its group only in gather(), so until the
 * group's Initialize() or SetToggleOn() has run, it turns on alone.
 */
#include "shell/widgets/CustomToggle.h"

#include <algorithm>

namespace game {

void CustomToggle::setOn(bool on) {
    show(on);
    if (on && mGroup) mGroup->select(*this);
}

void CustomToggle::show(bool on) {
    ison = on;
    if (onbutton) onbutton->setActive(on);
}

void CustomToggle::turnOnWith(Button* button) {
    show(ison);
    // Drops the handler of an earlier call, so that a repeated Initialize() doesn't leave two.
    mClicks.clear();
    if (button) button->onClick(mClicks, [this] { setOn(true); });
}

void CustomToggleGroup::Initialize(int index) {
    SetToggleOn(index);
    for (const Ref<CustomToggle>& toggle : toggles) {
        if (toggle) toggle->Initialize();
    }
}

void CustomToggleGroup::SetToggleOn(int index) {
    gather();
    for (int i = 0; i < static_cast<int>(toggles.size()); ++i) {
        if (toggles[i]) toggles[i]->show(i == index);
    }
    // With an index that is none, such as -1, `selected` keeps the last valid choice although all
    // are off.
    if (index >= 0 && index < static_cast<int>(toggles.size())) selected = index;
}

void CustomToggleGroup::gather() {
    if (toggles.empty()) {
        auto found = object().findAll<CustomToggle>();
        toggles.assign(found.begin(), found.end());
    }
    for (const Ref<CustomToggle>& toggle : toggles) {
        if (toggle) toggle->mGroup = this;
    }
}

void CustomToggleGroup::select(const CustomToggle& toggle) {
    auto found = std::find(toggles.begin(), toggles.end(), &toggle);
    if (found != toggles.end()) SetToggleOn(static_cast<int>(found - toggles.begin()));
}

}  // namespace game
