#pragma once

#include <condition_variable>
#include <exception>
#include <functional>
#include <memory>
#include <mutex>
#include <optional>
#include <stop_token>
#include <thread>
#include <type_traits>

#include "engine/core/Engine.h"

// For work beside the main thread that must touch the engine, which only the main thread may.
namespace game::QMThreadUtil {

// Something for the main thread to do, which any other thread can wait for.
class MainThreadTaskHolder {
public:
    explicit MainThreadTaskHolder(std::function<void()> action) : action(std::move(action)) {}
    virtual ~MainThreadTaskHolder() = default;

    void Exec();   // runs it, unless it is done; what it throws is kept for Result
    void Abort();  // done without being run; too late once it has started
    bool IsDone() const;
    void Wait() const;
    bool WaitForSeconds(float seconds) const;  // false when the time is over first
    void Dispose();                            // waits for it if it has started, else aborts it
    // Waits, then throws what it threw, or a std::future_error when it was aborted.
    void Result() const;

private:
    std::function<void()> action;
    mutable std::mutex mMutex;  // guards the rest
    mutable std::condition_variable mDone;
    bool hasStarted = false, mIsDone = false;
    std::exception_ptr mError;
};

// The same for something that gives a value.
template <class T>
class MainThreadFuncHolder : public MainThreadTaskHolder {
public:
    explicit MainThreadFuncHolder(std::function<T()> function)
        : MainThreadTaskHolder([this, function = std::move(function)] { result = function(); }) {}

    const T& Result() const {
        MainThreadTaskHolder::Result();
        return *result;
    }

private:
    std::optional<T> result;
};

// Runs what the workers ask for, once a frame, in the order in which they asked. It lasts as long
// as the engine.
class QMThreadPumpBehaviour : public engine::System {
public:
    static QMThreadPumpBehaviour& Instance();  // for the main thread; made at the first call

    QMThreadPumpBehaviour();
    ~QMThreadPumpBehaviour() override;
    void onUpdate(const engine::Tick&) override;

    // From any thread. Aborted at once when there is no pump, or its worker is to stop.
    static void AddTask(std::shared_ptr<MainThreadTaskHolder> holder);
};

// How workers ask.
class MainThreadTask {
public:
    // Waits until the main thread has run the action, and answers as its holder's Result does.
    template <std::invocable Action>
    static auto Exec(Action action) {
        using T = std::invoke_result_t<Action>;
        using Holder =
            std::conditional_t<std::is_void_v<T>, MainThreadTaskHolder, MainThreadFuncHolder<T>>;
        auto holder = std::make_shared<Holder>(std::move(action));
        Exec(holder);
        return holder->Result();
    }
    // Returns at once.
    static void Exec(std::shared_ptr<MainThreadTaskHolder> holder) {
        QMThreadPumpBehaviour::AddTask(std::move(holder));
    }
};

// A worker. It ends soon after its token asks it to; what it throws is logged. All of this is for
// the main thread.
class QMThread {
public:
    using Action = std::function<void(std::stop_token)>;
    explicit QMThread(Action action) : thaction(std::move(action)) {}
    void start() const;  // the thread doesn't need this object

    // One that has started; none without a pump, or when the system has no thread to give.
    static std::optional<QMThread> CreateThread(Action action);
    // Workers that wait for the main thread are told that it won't come, then all are waited for.
    // Inside an action of the pump, that wait follows the action, for which one of them may wait.
    static void AllStop();

private:
    static void ToDo(const Action& action, std::stop_token token);

    Action thaction;
};

}  // namespace game::QMThreadUtil
