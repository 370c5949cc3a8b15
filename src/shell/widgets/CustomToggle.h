#pragma once

#include <vector>

#include "shell/widgets/CustomButton.h"

namespace game {

// One choice of a group: shows `onbutton` while it is on. Its button, on the same object, turns it
// on but never off.
class CustomToggle : public Component {
public:
    Ref<Object> onbutton;

    bool isOn() const { return ison; }
    void setOn(bool on);
    void Initialize();

private:
    bool ison = false;
};

// Keeps exactly one of its toggles on. Without a list of its own it takes those below its object.
class CustomToggleGroup : public Component {
public:
    std::vector<Ref<CustomToggle>> toggles;

    void Initialize(int index);
    void SetToggleOn(int index);  // an index that is none turns all off
    int GetToggleOn() const { return selected; }

private:
    int selected = 0;
    Bag mToggles;
};

}  // namespace game
