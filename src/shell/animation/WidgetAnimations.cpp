/*
 * Drives small widget movements in two ways. The dots and the rotations advance by the tick in
 * onUpdate, while the blinking and the arrow hand a tween to the engine and keep its handle, so
 * that it can be killed before another one starts on the same value.
 */
#include "shell/animation/WidgetAnimations.h"

#include "engine/core/Object.h"
#include "engine/ui/Fading.h"

namespace game {
namespace {

void turn(Object& object, float degreesASecond, const Tick& tick) {
    // Keeps the angle within -180 to 180, so that it doesn't grow and lose precision: -170 turned
    // by -30 becomes 160, not -200.
    object.rotation.z =
        std::remainder(object.rotation.z + degreesASecond * static_cast<float>(tick.dt), 360.f);
}

}  // namespace

void LoadingTextAnimation::onUpdate(const Tick& tick) {
    timecountall += static_cast<float>(tick.dt);
    if (timecountall <= waitdotsone) return;
    // What exceeds the wait is dropped, so a long frame adds one dot, not several.
    timecountall = 0;
    showDots((dotscount + 1) % 4);
}

void LoadingTextAnimation::showDots(int count) {
    dotscount = count;
    object().get<Label>()->setText("Loading" + std::string(static_cast<size_t>(count), '.'));
}

void ImageBlinkCtrl::BlinkPlay() {
    Image& image = *object().get<Image>();
    // A second call would otherwise leave two tweens working on the same opacity.
    tweenerTap.kill();
    image.setEnabled(true);
    object().setActive(true);
    tweenerTap =
        play(life(), fadeTo(image, 1, 0.8).from(0).ease(Ease::Linear).loops(kEndless, Loop::Yoyo));
}

void ImageBlinkCtrl::BlinkStop() {
    tweenerTap.kill();
    object().get<Image>()->setEnabled(false);
}

void BG_CircleRotation::onUpdate(const Tick& tick) {
    turn(object(), -3, tick);
}

void FooterQuestRotation::setRotation(bool isOn) {
    isRotation = isOn;
    if (!isOn) object().rotation = {};
}

void FooterQuestRotation::onUpdate(const Tick& tick) {
    if (isRotation) turn(object(), -300, tick);
}

void ArrowAnimation::onCreate() {
    // Stop returns the arrow here and Play measures from here, so this has to run before either.
    mPlace = object().layout.position;
}

void ArrowAnimation::Play(int direction) {
    Stop();
    float to = mPlace.x + static_cast<float>(direction) * ANIME_MOVE;
    auto x = [](Object& o) -> float& { return o.layout.position.x; };
    // From x 100 to the left, the target is 80. Four loops go out, back, out and back, which ends
    // at mPlace, and completion starts the whole again.
    mTweener = play(life(), tween(object(), to, ANIME_DURATION, x)
                                .ease(Ease::InOutSine)
                                .delay(WAIT)
                                .loops(4, Loop::Yoyo)
                                .onComplete([this, direction] { Play(direction); }));
}

void ArrowAnimation::Stop() {
    mTweener.kill();
    object().layout.position = mPlace;
}

}  // namespace game
