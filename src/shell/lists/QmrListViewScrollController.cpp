#include "shell/lists/QmrListViewScrollController.h"

#include <cmath>
#include <limits>

#include "engine/anim/Ease.h"
#include "engine/core/Object.h"

namespace game {
namespace {

constexpr float kSpringBack = 0.35f;  // seconds
constexpr float kWheelTime = 0.2f;
constexpr float kGrip = 10;  // how fast its speed becomes the finger's, a second

int nearest(float position) {
    return static_cast<int>(std::nearbyint(position));
}

// How far a list follows that is pulled past its end.
float rubber(float way, float sensitivity) {
    return std::copysign((1 - 1 / (std::abs(way) * 0.55f / sensitivity + 1)) * sensitivity, way);
}

// A call-back may set another one in its place.
template <class Call, class... Args>
void tell(const Call& call, Args... args) {
    if (Call copy = call) copy(args...);
}

}  // namespace

float QmrListViewScrollController::GetLoopPosition(float position, int length) const {
    if (length <= 0) return 0;
    auto count = static_cast<float>(length);
    return isLoop ? position - count * std::floor(position / count)
                  : std::clamp(position, 0.f, count - 1);
}

int QmrListViewScrollController::GetPositionIndex(float position) const {
    int index = nearest(GetLoopPosition(position, mDataCount));
    return index < mDataCount ? index : 0;  // past the last row of a loop comes the first
}

float QmrListViewScrollController::overshoot(float position) const {
    return movementType == Unrestricted ? 0 : std::clamp(position, 0.f, lastRow()) - position;
}

void QmrListViewScrollController::SetDataCount(int count, float rowsInView, Vec2 viewSize,
                                               Vec2 useSize) {
    mDataCount = count;
    mRowsInView = rowsInView;
    mViewSize = viewSize;
    mUseSize = useSize;
}

void QmrListViewScrollController::OnItemChanged(std::function<void(int)> call) {
    onItemChanged = std::move(call);
    mOldIndex = GetPositionIndex(mPosition);
}

void QmrListViewScrollController::UpdatePosition(float position) {
    mPosition = position;
    tell(onUpdatePosition, position);
    int index = GetPositionIndex(mPosition);
    if (onItemChanged && std::exchange(mOldIndex, index) != index) tell(onItemChanged, index);
}

void QmrListViewScrollController::ResetCurrentScrollPosition(float position) {
    if (isLeftInPlace) return;
    // What was under way would carry it off again.
    mAutoScroll.reset();
    mVelocity = 0;
    mPreviousPosition = position;
    UpdatePosition(position);
}

void QmrListViewScrollController::ScrollTo(int index, float duration) {
    if (mAutoScroll && !mAutoScroll->isByWheel && mDataCount > 0) return;
    auto to = static_cast<float>(index);
    if (movementType == Unrestricted) {
        // From the first rounds: after thousands of them a position is too coarse to move smoothly.
        // That many turn up to six cells back to where they are, so that none is filled anew.
        constexpr int kRounds = 60;
        float rounds = isLoop ? GetLoopPosition(mPosition, mDataCount * kRounds) - mPosition : 0;
        for (float* position : {&mPosition, &mPreviousPosition, &mDragStartPosition})
            *position += rounds;
        // The shorter way round.
        auto count = static_cast<float>(mDataCount);
        float way = GetLoopPosition(to, mDataCount) - GetLoopPosition(mPosition, mDataCount);
        if (std::abs(way) > count / 2) way -= std::copysign(count, way);
        to = mPosition + way;
    }
    mAdvanceCount = 0;
    mVelocity = 0;
    mAutoScroll = {Engine::get().unscaledTime(), mPosition, to, duration};
}

void QmrListViewScrollController::SetAutoScroll(float interval, float scrollspeed) {
    mAdvanceCount = 0;
    mAdvanceInterval = interval;
    mAdvanceSpeed = scrollspeed;
}

bool QmrListViewScrollController::wantsDrag(Vec2 way) const {
    return (std::abs(way.x) > std::abs(way.y)) == (directionOfRecognize == Horizontal);
}

void QmrListViewScrollController::onDragStart(const Touch& touch) {
    mDragStart = touch.local;
    mDragStartPosition = mPosition;
    mIsDragged = true;
    if (mAutoScroll && mAutoScroll->isByWheel) mAutoScroll.reset();
}

void QmrListViewScrollController::onDrag(const Touch& touch) {
    if (!mIsDragged) return;
    Vec2 way = touch.local - mDragStart;
    float delta = directionOfRecognize == Horizontal ? -way.x : way.y;
    float view = std::max(1.f, along(object().size()));
    float position = mDragStartPosition + delta / view * sensitivity();
    float past = overshoot(position);
    position += past;
    if (past != 0 && movementType == Elastic) position -= rubber(past, sensitivity());
    UpdatePosition(position);

    float turned = mPosition - mDragStartPosition;
    if (autoScrollValue <= 0 || std::abs(turned) < autoScrollValue) return;
    mIsDragged = false;
    publish(ReachedAutoScrollValueEvent{turned < 0 ? -1 : 1, this});
}

// A drag that is lost turns no page.
void QmrListViewScrollController::onDragEnd(const Touch& touch) {
    if (!std::exchange(mIsDragged, false) || mAutoScroll) return;
    if (touch.isLost) return ScrollTo(nearest(mDragStartPosition), kSpringBack);
    // One that has come and gone between two frames has no speed yet, or only that of its roll.
    if (mVelocity == 0 || mPreviousPosition == mDragStartPosition)
        mVelocity += (mPosition - mPreviousPosition) * kGrip;
}

void QmrListViewScrollController::onWheel(Vec2 way) {
    if (mDataCount == 0 || (mAutoScroll && !mAutoScroll->isByWheel)) return;
    float notches = directionOfRecognize == Horizontal ? -way.x : way.y;
    // Touch pads give them in parts, and a list stops on whole rows only.
    mNotches = notches * mNotches < 0 ? notches : mNotches + notches;
    float rows = std::trunc(mNotches);
    mNotches -= rows;
    if (rows == 0) return;
    if (autoScrollValue > 0) return publish(ReachedAutoScrollValueEvent{rows < 0 ? -1 : 1, this});

    float aim = mAutoScroll ? mAutoScroll->to : mPosition, to = std::nearbyint(aim) + rows;
    to += overshoot(to);
    if (to == aim) return;
    mAdvanceCount = mVelocity = 0;
    mAutoScroll = {Engine::get().unscaledTime(), mPosition, to, kWheelTime, true};
    tell(onManualSnapScroll);
}

void QmrListViewScrollController::onUpdate(const Tick& tick) {
    advance(tick);
    if (tick.unscaled <= 0) return;
    auto dt = static_cast<float>(tick.unscaled);
    if (mAutoScroll) {
        AutoScroll scroll = *mAutoScroll;
        double passed = Engine::get().unscaledTime() - scroll.start;
        double time = scroll.duration > 0 ? std::min(1.0, passed / scroll.duration) : 1;
        bool isOver = time > 1 - 1e-6;
        if (isOver) mAutoScroll.reset();
        // The wheel's starts at speed, or each further notch would halt it.
        Ease ease = scroll.isByWheel ? Ease::OutCubic : Ease::InOutCubic;
        UpdatePosition(
            lerp(scroll.from, scroll.to, static_cast<float>(eased(ease, isOver ? 1 : time))));
        if (isOver) tell(onItemSelected, GetPositionIndex(scroll.to));
    } else if (mIsDragged) {
        float speed = (mPosition - mPreviousPosition) / dt;
        // Only what moves snaps to a row, so a single slow frame doesn't halt it.
        if (inertia) mVelocity = lerp(mVelocity, speed, std::min(0.9f, dt * kGrip));
    } else {
        goOn(tick);
    }
    mPreviousPosition = mPosition;
}

// After a drag: back from beyond an end, or on until it is slow enough to snap to a row.
void QmrListViewScrollController::goOn(const Tick& tick) {
    auto dt = static_cast<float>(tick.unscaled);
    if (float past = overshoot(mPosition); past != 0) {
        if (movementType == Clamped) return UpdatePosition(mPosition + past);
        tell(onManualSnapScroll);
        return ScrollTo(nearest(mPosition + past), kSpringBack);
    }
    if (mVelocity == 0) return;
    mVelocity = inertia ? mVelocity * std::pow(decelerationRate, dt) : 0;
    if (std::abs(mVelocity) < 0.001f) mVelocity = 0;
    if (inertia && snap.Enable && std::abs(mVelocity) < snap.VelocityThreshold) {
        tell(onManualSnapScroll);
        ScrollTo(nearest(mPosition), snap.Duration);
    }
    if (mVelocity == 0) return;
    float position = mPosition + mVelocity * dt;
    UpdatePosition(movementType == Clamped ? position + overshoot(position) : position);
}

void QmrListViewScrollController::advance(const Tick& tick) {
    if (mAdvanceInterval <= 0) return;
    mAdvanceCount = mIsDragged ? 0 : mAdvanceCount + static_cast<float>(tick.dt);
    if (mAdvanceCount <= mAdvanceInterval) return;
    mAdvanceCount = 0;
    ScrollTo(GetPositionIndex(mPosition + 1), mAdvanceSpeed);
}

}  // namespace game
