#pragma once

#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <limits>
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Bag.h"

// Routines: how anything that takes time is written. A routine is a coroutine that runs on the main
// thread, a piece each frame:
//
//     Routine<int> count(Ref<Label> label) {
//         for (int i = 3; i > 0; --i) {
//             label->setText(std::to_string(i));
//             co_await seconds(1);
//         }
//         co_return 0;
//     }
//
// Three ways to run one inside another:
//   co_await count(label)            its waits are honoured, its errors reach the caller
//   co_await stepEach(routine)       one step a frame by hand, whatever it waits for
//   auto run = start(bag, count(l)); and ask run->isDone(), where a failure only counts as done
//
// Never make a capturing lambda a coroutine: its captures die first. Pass parameters by value.
namespace engine {

// One frame's time.
struct Tick {
    double dt = 0;        // seconds of game time: scaled, 0 while the game stands still
    double unscaled = 0;  // seconds as they pass for the player
    uint64_t frame = 0;
};

// What a routine waits for; asked once in each later frame.
class Waiter {
public:
    virtual bool isDue(const Tick& tick) = 0;
    virtual bool isForEndOfFrame() const { return false; }

protected:
    ~Waiter() = default;
};

// A chain of routines that await each other. Only the innermost can go on.
class Strand {
public:
    std::coroutine_handle<> innermost;
    Waiter* waiter = nullptr;
    bool isRunning = false, isCancelled = false;

    // Goes on until the next wait or the end, ignoring the present wait.
    void step();
};

struct RoutinePromiseBase {
    Strand* strand = nullptr;
    std::coroutine_handle<> caller;
    std::exception_ptr error;

    struct Final {
        bool await_ready() const noexcept { return false; }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> self) const noexcept {
            self.promise().strand->innermost = self.promise().caller;
        }
        void await_resume() const noexcept {}
    };
    std::suspend_always initial_suspend() const noexcept { return {}; }
    Final final_suspend() const noexcept { return {}; }
    void unhandled_exception() noexcept { error = std::current_exception(); }
};

template <class T>
struct RoutinePromise : RoutinePromiseBase {
    std::optional<T> result;
    auto get_return_object() { return std::coroutine_handle<RoutinePromise>::from_promise(*this); }
    template <class U>
    void return_value(U&& value) {
        result.emplace(std::forward<U>(value));
    }
    T take() {
        if (error) std::rethrow_exception(error);
        return std::move(*result);
    }
};

template <>
struct RoutinePromise<void> : RoutinePromiseBase {
    auto get_return_object() { return std::coroutine_handle<RoutinePromise>::from_promise(*this); }
    void return_void() const noexcept {}
    void take() const {
        if (error) std::rethrow_exception(error);
    }
};

// A routine not yet started, or stepped by hand. Destroying it runs the destructors of all it
// holds.
template <class T = void>
class [[nodiscard]] Routine {
public:
    using promise_type = RoutinePromise<T>;

    Routine(std::coroutine_handle<promise_type> handle) : mHandle(handle) {}
    Routine(Routine&& other) noexcept
        : mHandle(std::exchange(other.mHandle, nullptr)), mOwnStrand(std::move(other.mOwnStrand)) {}
    Routine& operator=(Routine&& other) noexcept {
        std::swap(mHandle, other.mHandle);
        std::swap(mOwnStrand, other.mOwnStrand);
        return *this;
    }
    ~Routine() {
        if (mHandle) mHandle.destroy();
    }

    // By hand: one step, whatever it waits for. True while there is more to do.
    bool step() {
        if (!mOwnStrand) {
            mOwnStrand = std::make_unique<Strand>();
            join(*mOwnStrand, nullptr);
        }
        if (!isDone()) mOwnStrand->step();
        return !isDone();
    }
    bool isDone() const { return mHandle.done(); }
    // The result once done; throws the error that ended it.
    T take() { return mHandle.promise().take(); }
    std::exception_ptr error() const { return mHandle.promise().error; }

    // Makes it the innermost of a strand; `caller` goes on when it has ended.
    void join(Strand& strand, std::coroutine_handle<> caller) {
        mHandle.promise().strand = &strand;
        mHandle.promise().caller = caller;
        strand.innermost = mHandle;
    }

    struct Awaiter {
        Routine inner;
        bool await_ready() const noexcept { return false; }
        template <class Promise>
        void await_suspend(std::coroutine_handle<Promise> outer) {
            inner.join(*outer.promise().strand, outer);
        }
        T await_resume() { return inner.take(); }
    };
    Awaiter operator co_await() && { return {std::move(*this)}; }

private:
    std::coroutine_handle<promise_type> mHandle;
    std::unique_ptr<Strand> mOwnStrand;
};

// Base of the awaitable waits below.
class Wait : public Waiter {
public:
    bool await_ready() const noexcept { return false; }
    template <class Promise>
    void await_suspend(std::coroutine_handle<Promise> self) noexcept {
        self.promise().strand->waiter = this;
    }
    void await_resume() const noexcept {}
};

// The n-th frame from now; 0 goes straight on.
class [[nodiscard]] frames : public Wait {
public:
    explicit frames(int count) : mLeft(count) {}
    bool await_ready() const noexcept { return mLeft <= 0; }
    bool isDue(const Tick&) override { return --mLeft <= 0; }

private:
    int mLeft;
};

// So much game time, at least one frame.
class [[nodiscard]] seconds : public Wait {
public:
    explicit seconds(double time) : mLeft(time) {}
    bool isDue(const Tick& tick) override { return (mLeft -= tick.dt) <= 1e-6; }

private:
    double mLeft;
};

// So much of the player's time, however the game's runs.
class [[nodiscard]] unscaledSeconds : public Wait {
public:
    explicit unscaledSeconds(double time) : mLeft(time) {}
    bool isDue(const Tick& tick) override { return (mLeft -= tick.unscaled) <= 1e-6; }

private:
    double mLeft;
};

// When everything of this frame is drawn.
class [[nodiscard]] endOfFrame : public Wait {
public:
    bool isDue(const Tick&) override { return true; }
    bool isForEndOfFrame() const override { return true; }
};

// Until a condition holds: at once if it does, else asked every frame. It may be given a limit, in
// the player's time.
template <class Condition>
class [[nodiscard]] until : public Wait {
public:
    explicit until(Condition condition, double atMost = std::numeric_limits<double>::infinity())
        : mCondition(std::move(condition)), mLeft(atMost) {}
    bool await_ready() { return mLeft <= 0 || mCondition(); }
    bool isDue(const Tick& tick) override {
        if ((mLeft -= tick.unscaled) <= 1e-6) return true;
        try {
            return mCondition();
        } catch (...) {
            mError = std::current_exception();
            return true;
        }
    }
    void await_resume() const {
        if (mError) std::rethrow_exception(mError);
    }

private:
    Condition mCondition;
    double mLeft;
    std::exception_ptr mError;
};

// Runs a routine by hand, one step a frame, whatever it waits for.
template <class T>
Routine<T> stepEach(Routine<T> routine) {
    while (routine.step()) co_await frames(1);
    co_return routine.take();
}

// A started routine.
class RunningBase : public Tie {
public:
    void end() override;
    bool ended() const override { return mOver; }
    bool isDone() const { return mOver; }  // ended by itself, by an error, or from outside
    std::exception_ptr error() const { return mError; }

protected:
    virtual void finish() = 0;   // keeps the result or the error
    virtual void release() = 0;  // destroys the coroutine
    void run();

    Strand mStrand;
    std::exception_ptr mError;
    uint64_t mWaitsSince = 0;
    bool mOver = false;
    friend class Scheduler;
};

template <class T>
class Running : public RunningBase {
public:
    explicit Running(Routine<T> routine) : mRoutine(std::move(routine)) {
        mRoutine->join(mStrand, nullptr);
    }
    ~Running() override { end(); }

    // What it returned; nothing while it runs, and if it failed or was ended.
    const auto& result() const { return mResult; }

private:
    void finish() override {
        mError = mRoutine->error();
        if constexpr (!std::is_void_v<T>) {
            if (!mError) mResult = mRoutine->take();
        } else {
            mResult = !mError;
        }
    }
    void release() override { mRoutine.reset(); }

    std::optional<Routine<T>> mRoutine;
    std::conditional_t<std::is_void_v<T>, bool, std::optional<T>> mResult{};
};

// Steps the started routines, once a frame, in the order they were started.
class Scheduler {
public:
    Scheduler();
    ~Scheduler();
    Scheduler(const Scheduler&) = delete;
    Scheduler& operator=(const Scheduler&) = delete;
    static Scheduler& current();  // the one made last

    // Runs the first step at once; the rest until its end or the bag's.
    void start(Bag& bag, std::shared_ptr<RunningBase> run);
    void beginFrame(uint64_t frame) { mFrame = frame; }
    void update(const Tick& tick);    // the waits for time, frames and conditions
    void endFrame(const Tick& tick);  // the waits for the end of the frame

private:
    void stepAll(const Tick& tick, bool atEnd);

    std::vector<std::shared_ptr<RunningBase>> mRuns;
    uint64_t mFrame = 0;
    Scheduler* mOuter;
    bool mIsStepping = false;
};

template <class T>
std::shared_ptr<Running<T>> start(Bag& bag, Routine<T> routine) {
    auto run = std::make_shared<Running<T>>(std::move(routine));
    Scheduler::current().start(bag, run);
    return run;
}

// Runs a routine that ends with a bag other than its caller's. Its errors reach the caller.
Routine<> within(Bag& bag, Routine<> routine);

// Timers, in game time unless said otherwise.
void after(Bag& bag, double delay, std::function<void()> call);
void afterUnscaled(Bag& bag, double delay, std::function<void()> call);
void every(Bag& bag, double first, double period, std::function<void()> call);  // first 0: at once
void nextFrame(Bag& bag, std::function<void()> call);
void everyFrame(Bag& bag, std::function<void()> call);  // from the next frame on

}  // namespace engine
