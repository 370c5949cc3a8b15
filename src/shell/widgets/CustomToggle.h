#pragma once

#include <vector>

#include "shell/widgets/CustomButton.h"

namespace game {

class CustomToggleGroup;

// One choice of a group: shows `onbutton` while it is on. Its button, on the same object, turns it
// on but never off.
class CustomToggle : public Component {
public:
    Ref<Object> onbutton;

    bool isOn() const { return ison; }
    void setOn(bool on);  // on, it becomes the choice of its group
    virtual void Initialize() { turnOnWith(object().get<Button>()); }

protected:
    void turnOnWith(Button* button);

private:
    void show(bool on);

    bool ison = false;
    Ref<CustomToggleGroup> mGroup;
    Bag mClicks;
    friend class CustomToggleGroup;
};

// A toggle whose button is another widget of the layout.
template <class TButton>
class ToggleWithButton : public CustomToggle {
public:
    Ref<TButton> button;
    void Initialize() override { turnOnWith(button.get()); }
};
using CustomToggle_UseButton = ToggleWithButton<Button>;
using CustomToggle_UseCustomButton = ToggleWithButton<CustomButton>;

// Keeps exactly one of its toggles on. Without a list of its own it takes those below its object.
class CustomToggleGroup : public Component {
public:
    std::vector<Ref<CustomToggle>> toggles;

    void Initialize(int index);
    void SetToggleOn(int index);  // an index that is none turns all off
    int GetToggleOn() const { return selected; }

private:
    void gather();
    void select(const CustomToggle& toggle);

    int selected = 0;
    friend class CustomToggle;
};

}  // namespace game
