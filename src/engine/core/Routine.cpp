/*
 * Runs started coroutines piece by piece, a pass at a time. Starting one ties it to a bag and
 * takes its first step at once; update and endFrame then resume those whose waiter is due, until
 * they set the next waiter, end or are cancelled. The timers are small coroutines that take the
 * same path. A run that is over stays listed until the end of a pass, where it is erased.
 */
#include "engine/core/Routine.h"

#include <algorithm>

#include "engine/core/Signal.h"

namespace engine {
namespace {

Scheduler* gCurrent = nullptr;

template <class Wait>
Routine<> callAfter(double delay, std::function<void()> call) {
    co_await Wait(delay);
    call();
}

Routine<> callEvery(double first, double period, std::function<void()> call) {
    if (first > 0) co_await seconds(first);
    while (true) {
        call();
        // A new wait each round, so what a frame overshoots is lost: with a period of 1 and frames
        // of 0.3, the calls come 1.2 apart.
        co_await seconds(period);
    }
}

Routine<> callAfterFrame(std::function<void()> call) {
    co_await frames(1);
    call();
}

Routine<> callEveryFrame(std::function<void()> call) {
    while (true) {
        co_await frames(1);
        call();
    }
}

}  // namespace

void Strand::step() {
    if (isRunning) return;
    isRunning = true;
    // An awaited routine, and the caller of one that has ended, go on in the same step.
    do {
        // Still null after the resume when no wait was reached: then either an awaited routine has
        // become the innermost, or an ended one has put its caller there, null for the outermost.
        waiter = nullptr;
        innermost.resume();
    } while (innermost && !waiter && !isCancelled);
    isRunning = false;
}

void RunningBase::run() {
    mStrand.step();
    if (mStrand.isCancelled) {
        release();
    } else if (!mStrand.innermost) {
        // The result lives in the coroutine, so it is taken before release. mOver comes before
        // release too, so that a destructor which ends this run returns at once.
        finish();
        mOver = true;
        release();
        if (mError) {
            try {
                std::rethrow_exception(mError);
            } catch (...) {
                logCaught("a routine");
            }
        }
    }
}

void RunningBase::end() {
    if (mOver) return;
    mOver = true;
    // One that ends itself, by closing its own screen for instance, goes on to its next wait.
    if (mStrand.isRunning) {
        mStrand.isCancelled = true;
    } else {
        release();
    }
}

Scheduler::Scheduler() : mOuter(gCurrent) {
    gCurrent = this;
}

Scheduler::~Scheduler() {
    for (size_t i = 0; i < mRuns.size(); ++i) mRuns[i]->end();
    if (gCurrent == this) gCurrent = mOuter;
}

Scheduler& Scheduler::current() {
    return *gCurrent;
}

void Scheduler::start(Bag& bag, std::shared_ptr<RunningBase> run) {
    bag.add(run);
    run->mWaitsSince = mFrame;
    run->run();
    if (!run->mOver) mRuns.push_back(std::move(run));
}

void Scheduler::update(const Tick& tick) {
    stepAll(tick, false);
}
void Scheduler::endFrame(const Tick& tick) {
    stepAll(tick, true);
}

void Scheduler::stepAll(const Tick& tick, bool atEnd) {
    if (mIsStepping) return;
    mIsStepping = true;
    // Runs started during the pass land behind count and wait for the next one. Erasing comes
    // after the loop, so the indices hold.
    for (size_t i = 0, count = mRuns.size(); i < count; ++i) {
        std::shared_ptr<RunningBase> run = mRuns[i];
        Strand& strand = run->mStrand;
        if (run->mOver || strand.isRunning || strand.waiter->isForEndOfFrame() != atEnd) continue;
        // A wait that began earlier in this very frame isn't asked before the next.
        if (!atEnd && run->mWaitsSince == tick.frame) continue;
        if (!strand.waiter->isDue(tick)) continue;
        run->mWaitsSince = tick.frame;
        run->run();
    }
    std::erase_if(mRuns, [](const auto& run) { return run->mOver; });
    mIsStepping = false;
}

Routine<> within(Bag& bag, Routine<> routine) {
    auto run = start(bag, std::move(routine));
    // If the bag ends the routine, this counts as done without an error and the caller simply goes
    // on.
    co_await until([&] { return run->isDone(); });
    if (run->error()) std::rethrow_exception(run->error());
}

void after(Bag& bag, double delay, std::function<void()> call) {
    start(bag, callAfter<seconds>(delay, std::move(call)));
}
void afterUnscaled(Bag& bag, double delay, std::function<void()> call) {
    start(bag, callAfter<unscaledSeconds>(delay, std::move(call)));
}
void every(Bag& bag, double first, double period, std::function<void()> call) {
    start(bag, callEvery(first, period, std::move(call)));
}
void nextFrame(Bag& bag, std::function<void()> call) {
    start(bag, callAfterFrame(std::move(call)));
}
void everyFrame(Bag& bag, std::function<void()> call) {
    start(bag, callEveryFrame(std::move(call)));
}

}  // namespace engine
