/*
 * Lets callers fade an image, a label or a group by the same name; the first two go through getter
 * and setter, a group's alpha is a plain field.
 */
#pragma once

#include "engine/anim/Tween.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

// Tweens of opacity.
namespace engine {

inline auto fadeTo(Image& image, float alpha, double time) {
    return tween(image, alpha, time, &Image::alpha, &Image::setAlpha);
}
inline auto fadeTo(Label& label, float alpha, double time) {
    return tween(label, alpha, time, &Label::alpha, &Label::setAlpha);
}
inline auto fadeTo(CanvasGroup& group, float alpha, double time) {
    return tween(group, alpha, time, &CanvasGroup::alpha);
}

}  // namespace engine
