/*
 * Keeps the ring invisible until Effect() is called, then after the delay fades it and lets it
 * grow side by side, each from its starting value.
 */
#include "startup/home/HomeRaidButtonEffect.h"

#include "engine/anim/Tween.h"
#include "engine/ui/Fading.h"

namespace game {

void HomeRaidButtonEffect::onCreate() {
    imageEffect = object().get<Image>();
    imageEffect->setAlpha(0);
}

void HomeRaidButtonEffect::Effect(float delay) {
    // Ends a pulse that is still waiting or running, so two never overlap.
    mPulse.clear();
    start(mPulse, pulse(delay));
}

Routine<> HomeRaidButtonEffect::pulse(float delay) {
    co_await seconds(delay);
    play(mPulse, fadeTo(*imageEffect, alphaEnd, timeColor).from(alphaBegin).ease(easeColor));
    play(mPulse, tween(object(), {scaleEnd, scaleEnd, scaleEnd}, timeScale, &Object::scale)
                     .from({scaleBegin, scaleBegin, scaleBegin})
                     .ease(easeScale));
}

}  // namespace game
