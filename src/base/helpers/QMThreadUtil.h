#pragma once

#include <functional>
#include <future>
#include <memory>
#include <stop_token>
#include <type_traits>

#include "engine/core/Engine.h"

// For work beside the main thread that must touch the engine, which only the main thread may.
namespace game::QMThreadUtil {

// Runs what the workers ask for, once a frame, in the order in which they asked.
class QMThreadPumpBehaviour : public engine::System {
public:
    QMThreadPumpBehaviour();
    ~QMThreadPumpBehaviour() override;
    void onUpdate(const engine::Tick&) override;

    // From any thread. An action that won't be run any more is let go of unused.
    static void AddTask(std::function<void()> action);
};

class MainThreadTask {
public:
    // For workers: waits until the main thread has run the action, then gives what it returned or
    // throws what it threw. Throws a std::future_error when it won't be run any more.
    template <class Action>
    static auto Exec(Action action) {
        using Task = std::packaged_task<std::invoke_result_t<Action>()>;
        auto task = std::make_shared<Task>(std::move(action));
        auto result = task->get_future();
        QMThreadPumpBehaviour::AddTask([task = std::move(task)] { (*task)(); });
        return result.get();
    }
};

class QMThread {
public:
    // Both for the main thread. A worker ends soon after its token asks it to; what it throws is
    // logged.
    static void CreateThread(std::function<void(std::stop_token)> action);
    // Workers that wait for the main thread are told that it won't come, then all are waited for.
    static void AllStop();
};

}  // namespace game::QMThreadUtil
