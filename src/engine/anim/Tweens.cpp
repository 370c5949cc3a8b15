/*
 * Keeps the running tweens and moves them once a frame. play() wraps a motion in a TweenRun, which
 * the bag, the current Tweens and the returned handle share. onUpdate() advances the clock of each
 * run, and move() turns that clock into a time for Motion::moveTo(). Ending a run only marks it
 * and lets its motion go; the list drops it after the next round.
 */
#include "engine/anim/Tweens.h"

#include <limits>

#include "engine/anim/Tween.h"
#include "engine/core/Signal.h"

namespace engine {
namespace {

Tweens* gCurrent = nullptr;

}  // namespace

// A motion with its clock and its switches.
class TweenRun : public Tie {
public:
    explicit TweenRun(std::unique_ptr<Motion> motion)
        : isUnscaled(motion->isUnscaled), mMotion(std::move(motion)) {}

    void end() override {
        mIsOver = true;
        // While the motion is moving, this call comes from inside it, so move() lets it go once it
        // has returned.
        if (!mIsMoving) mMotion.reset();
    }
    bool ended() const override { return mIsOver; }

    void advance(double dt) {
        if (mIsOver || isPaused || isFrozen) return;
        mTime += dt;
        move();
    }
    // The start shows from the next frame on, so that a call-back of its own may ask for it.
    void restart() {
        mTime = 0;
        mMustRewind = true;
        isPaused = false;
    }
    void complete() {
        if (mIsOver) return;
        if (mMotion->loops == kEndless) mMotion->makeThisPassTheLast();
        // move() cuts this down to the total, which is finite even for an endless motion after the
        // line above.
        mTime = std::numeric_limits<double>::infinity();
        // Called from one of its own call-backs, it must not enter move() again; the next
        // advance() goes to the end instead.
        if (!mIsMoving) move();
    }

    const bool isUnscaled;
    bool isPaused = false;  // by itself
    bool isFrozen = false;  // with all the others

private:
    void move() {
        mIsMoving = true;
        try {
            if (std::exchange(mMustRewind, false)) mMotion->putAt(false, mIsOver);
            const double time = mTime - mMotion->delay;
            if (!mIsOver && time >= 0) {
                // moveTo() returns false once mIsOver is set, so this assignment can't undo an
                // end() from a call-back. A restart() from onComplete sets mMustRewind again and
                // thereby keeps the run alive.
                mIsOver = !mMotion->moveTo(std::min(time, mMotion->total()), mIsOver) ||
                          (mMotion->isComplete() && !mMustRewind);
            }
        } catch (...) {
            // An exception ends this tween alone; the others still get their turn.
            logCaught("a tween");
            mIsOver = true;
        }
        mIsMoving = false;
        // What its call-backs hold is let go with it.
        if (mIsOver) mMotion.reset();
    }

    std::unique_ptr<Motion> mMotion;
    double mTime = 0;  // since it was played, with the delay
    bool mMustRewind = false, mIsMoving = false, mIsOver = false;
};

bool RunningTween::isPlaying() const {
    // isOver() comes first because it covers an empty handle, for which mRun can't be read.
    return !isOver() && !mRun->isPaused;
}
bool RunningTween::isOver() const {
    return !mRun || mRun->ended();
}
void RunningTween::pause() {
    if (mRun) mRun->isPaused = true;
}
void RunningTween::resume() {
    if (mRun) mRun->isPaused = false;
}
void RunningTween::restart() {
    if (mRun) mRun->restart();
}
void RunningTween::complete() {
    if (mRun) mRun->complete();
}
void RunningTween::kill() {
    if (mRun) mRun->end();
}

RunningTween play(Bag& bag, Tween tween) {
    auto run = std::make_shared<TweenRun>(std::move(tween.mMotion));
    bag.add(run);
    Tweens::current().add(run);
    return RunningTween(std::move(run));
}

Tweens::Tweens() : mOuter(gCurrent) {
    gCurrent = this;
}

Tweens::~Tweens() {
    for (size_t i = 0; i < mRuns.size(); ++i) mRuns[i]->end();
    // A newer Tweens stays current when an older one goes first.
    if (gCurrent == this) gCurrent = mOuter;
}

Tweens& Tweens::current() {
    // Needs a living Tweens, so play() does too.
    return *gCurrent;
}

void Tweens::pauseAll() {
    for (const auto& run : mRuns) run->isFrozen = !run->isUnscaled;
}

void Tweens::resumeAll() {
    for (const auto& run : mRuns) run->isFrozen = false;
}

void Tweens::add(std::shared_ptr<TweenRun> run) {
    mRuns.push_back(std::move(run));
}

void Tweens::onFrameStart(const Tick&) {
    mCountAtStart = mRuns.size();
}

void Tweens::onUpdate(const Tick& tick) {
    // Call-backs may play further tweens, which can move the list in memory. Hence the index, and
    // a count taken beforehand that leaves the new ones for the next frame.
    for (size_t i = 0, count = mRuns.size(); i < count; ++i) {
        TweenRun& run = *mRuns[i];
        const double dt = run.isUnscaled ? tick.unscaled : tick.dt;
        // A run added since onFrameStart() gets 0, so it first shows its start.
        run.advance(i < mCountAtStart ? dt : 0);
    }
    std::erase_if(mRuns, [](const auto& run) { return run->ended(); });
}

}  // namespace engine
