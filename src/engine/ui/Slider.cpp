/*
 * Turns the finger's place across the rectangle into a value from 0 to 1, and that value into
 * anchors whenever the stage arranges the tree.
 */
#include "engine/ui/Slider.h"

#include "engine/core/Object.h"

namespace engine {

void Slider::setValue(double value, bool tells) {
    // NaN fails the comparison, so it ends as 0 as well.
    value = value > 0 ? std::min(value, 1.0) : 0;
    if (std::exchange(mValue, value) != value && tells) mChanged.raise(value);
}

void Slider::follow(const Touch& touch) {
    if (isDisplay) return;
    Rect rect = object().rect();
    setValue((touch.local.x - rect.x) / std::max(rect.w, 1.f), true);
}

void Slider::onArrange(DrawState&) {
    auto part = static_cast<float>(mValue);
    if (fill) {
        fill->layout.anchorMin = {0, 0};
        fill->layout.anchorMax = {part, 1};
    }
    if (knob) knob->layout.anchorMin = knob->layout.anchorMax = {part, 0.5f};
}

}  // namespace engine
