/*
 * Shows and hides the overlays by switching their objects on and off, and runs the fades as
 * routines that set a mask's alpha once a frame. The masks' own active state is the record of what
 * is on: the checks and the waiting sign read it back. A black fade is awaited by its caller,
 * while a white one runs in mWhiteFade and is watched through two checks.
 */
#include "shell/display/FadeManager.h"

#include "engine/ui/Ui.h"

namespace game {
namespace {

constexpr int kFadeFrames = 30;

void show(CanvasGroup* mask, bool on) {
    Object& object = mask->object();
    // Touches are ended just when the mask comes up; asking again for one that is already on
    // leaves them be.
    bool isNew = on && !object.isActiveSelf();
    object.setActive(on);
    if (isNew) Ui::get().touches.endBeneath(object);
}
bool isShown(const CanvasGroup* mask) {
    return mask->object().isActiveSelf();
}

}  // namespace

Routine<> FadeManager::FadeOut() {
    show(scenemask, true);
    for (int n = 1; n <= kFadeFrames; ++n) {
        scenemask->alpha = static_cast<float>(n) / kFadeFrames;
        co_await frames(1);
    }
    scenemask->alpha = 1;
}

Routine<> FadeManager::FadeIn() {
    for (int n = kFadeFrames - 1; n >= 0; --n) {
        scenemask->alpha = static_cast<float>(n) / kFadeFrames;
        co_await frames(1);
    }
    scenemask->alpha = 0;
    show(scenemask, false);
}

void FadeManager::ScreenMaskEnable(bool on) {
    show(screenmask, on);
}
void FadeManager::ScreenBaseMaskEnable(bool on) {
    show(screenbasemask, on);
    updateSign();
}
void FadeManager::NetworkMaskEnable(bool on) {
    show(networkmask, on);
    updateSign();
}
void FadeManager::NetworkNoMaskEnable(bool on) {
    show(networknomask, on);
}

void FadeManager::updateSign() {
    waitingsign->setActive(isShown(screenbasemask) || isShown(networkmask));
}

// networknomask isn't asked, so it doesn't hold back the back key.
bool FadeManager::CheckMaskEnabled() const {
    return isShown(scenemask) || isShown(screenmask) || isShown(screenbasemask) ||
           isShown(networkmask);
}

void FadeManager::WhiteFadeOut() {
    mWhiteFade.clear();
    start(mWhiteFade, whiteFade(true));
}
void FadeManager::WhiteFadeIn() {
    mWhiteFade.clear();
    start(mWhiteFade, whiteFade(false));
}

Routine<> FadeManager::whiteFade(bool isOut) {
    show(whitefademask, true);
    for (int step = 1; step <= kFadeFrames; ++step) {
        int n = isOut ? step : kFadeFrames - step;
        // The curve is steep near 0 and flat near 1: at n = 15 the alpha is already sqrt(1 -
        // 0.25), about 0.87.
        whitefademask->alpha = OutCirc(static_cast<float>(n) / kFadeFrames, 1);
        co_await frames(1);
    }
    whitefademask->alpha = isOut ? 1.f : 0.f;
    if (!isOut) show(whitefademask, false);
}

void FadeManager::WhiteFadeOutEnable(bool on) {
    show(whitefademask, on);
}
bool FadeManager::CheckWhiteFadeInEnd() const {
    return !isShown(whitefademask);
}
bool FadeManager::CheckWhiteFadeOutEnable() const {
    return isShown(whitefademask) && whitefademask->alpha == 1;
}

float FadeManager::OutCirc(float time, float duration) {
    float t = time / duration - 1;
    return std::sqrt(1 - t * t);
}

}  // namespace game
