#pragma once

#include <vector>

#include "devtools/samples/ScreenSample.h"

namespace game {

// A numbered item, whose two pictures are loaded one after the other.
class ItemIcon : public Component {
public:
    // The bag must end no later than the icon.
    void Initialize(int num, Bag& canceltoken) { start(canceltoken, load(num)); }

private:
    Routine<> load(int num);

    Object* panel;
    Image *imagebg, *imageicon;
    Label* text;
    WIDGETS(panel, imagebg, imageicon, text)
};

// The page of a tab: makes 60 icons, five a frame, and gives that up when it is hidden.
class ScreenScrollSample : public ScreenSample {
public:
    static constexpr int kTabs = 4;
    static std::string idOf(int tab) { return "ScreenScrollSample_" + std::to_string(tab); }

    void OnEnabledScreen() override { start(shown(), create()); }
    void OnDisableScreen() override;

private:
    Routine<> create();

    Object* scrollparent;
    WIDGETS(scrollparent)
    std::vector<Ref<ItemIcon>> viewicons;
};

}  // namespace game
