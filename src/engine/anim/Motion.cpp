/*
 * Turns a time into a pass and a progress within it, and hands the eased progress to show(), which
 * derived motions supply. moveTo() walks there pass by pass with call-backs, putAt() jumps without
 * them, and both keep mPass and mIsComplete in step. `isOver` is a reference because a call-back
 * may set it midway, so it is read again after each step.
 */
#include "engine/anim/Motion.h"

#include <limits>

namespace engine {

double Motion::total() const {
    // Comes first, so that a motion without length is at its end at once and moveTo() never
    // divides by 0.
    if (length == 0) return 0;
    return loops == kEndless ? std::numeric_limits<double>::infinity() : length * loops;
}

bool Motion::moveTo(double time, const bool& isOver) {
    if (!mHasBegun) {
        mHasBegun = true;
        if (onStart) onStart();
        if (isOver) return false;
        begin();
    }
    const bool wasComplete = mIsComplete, isAtEnd = time >= total();
    const int pass = isAtEnd ? std::max(1, loops) - 1 : static_cast<int>(time / length);
    // Each pass on the way is shown to its edge. Restart then puts things at the near edge of the
    // neighbouring pass; with Yoyo the two edges are the same place.
    while (mPass != pass) {
        const bool isOnward = mPass < pass;
        if (!showPass(isOnward, isOver)) return false;
        if (loop == Loop::Restart) put(!isOnward, isOver);
        mPass += isOnward ? 1 : -1;
    }
    if (!showPass(isAtEnd ? 1 : time / length - pass, isOver)) return false;
    mIsComplete = isAtEnd;
    if (isAtEnd && !wasComplete && onComplete) onComplete();
    return !isOver;
}

void Motion::putAt(bool end, const bool& isOver) {
    if (!mHasBegun || isOver) return;
    // Set before isReversed() reads it: two Yoyo loops end in pass 1, which is reversed, so their
    // end is the start value.
    mPass = end ? loops - 1 : 0;
    mIsComplete = end;
    put(end != isReversed(), isOver);
}

bool Motion::showPass(double progress, const bool& isOver) {
    return !isOver && show(eased(ease, isReversed() ? 1 - progress : progress), isOver) && !isOver;
}

Swing::Swing(Vec3 strength, double time, int vibrato, double elasticity, double randomness)
    : mStrength(strength), mElasticity(elasticity), mRandomness(randomness) {
    constexpr int kMostASecond = 20;  // at 30 frames a second, quicker ones fall between the frames
    mCount = std::max(1, static_cast<int>(std::lround(time * std::min(vibrato, kMostASecond))));
}

Vec3 Swing::operator()(Vec3 start, double progress) const {
    // At progress 1 the product equals mCount, which would be one swing too many.
    const int swing = std::min(static_cast<int>(progress * mCount), mCount - 1);
    double out = std::sin((progress * mCount - swing) * kPi) * (1 - progress);
    if (swing % 2 == 1) out *= -mElasticity;
    // Multiples of the golden ratio spread the angles evenly, and alike each time.
    const double spread = std::fmod(swing * 0.618034, 1.0) * 2 - 1;
    const float angle = static_cast<float>(mRandomness * spread) * kPi / 180;
    const float sine = std::sin(angle), cosine = std::cos(angle);
    const Vec3 way{mStrength.x * cosine - mStrength.y * sine,
                   mStrength.x * sine + mStrength.y * cosine, mStrength.z};
    return start + way * static_cast<float>(out);
}

}  // namespace engine
