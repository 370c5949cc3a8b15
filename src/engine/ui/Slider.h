#pragma once

#include "engine/core/Signal.h"
#include "engine/ui/TouchTarget.h"

namespace engine {

// A value from 0 to 1 shown by a fill and a knob inside its rectangle, and set by dragging. With
// `isDisplay` it only shows: a gauge.
class Slider : public TouchTarget {
public:
    Ref<Object> fill;  // cut by its width, not squeezed: put the picture below it on a Clip
    Ref<Object> knob;
    bool isDisplay = false;

    double value() const { return mValue; }
    void setValue(double value, bool tells = false);  // what is no number counts as 0
    void onChange(Bag& bag, std::function<void(double)> call) { mChanged.on(bag, std::move(call)); }

    void onArrange(DrawState&) override;
    void onPress(const Touch& touch) override { follow(touch); }
    bool wantsDrag(Vec2 way) const override {
        return !isDisplay && std::abs(way.x) > std::abs(way.y);
    }
    void onDrag(const Touch& touch) override { follow(touch); }

private:
    void follow(const Touch& touch);

    double mValue = 0;
    Signal<double> mChanged;
};

}  // namespace engine
