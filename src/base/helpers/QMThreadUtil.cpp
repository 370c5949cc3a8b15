/*
 * Lets worker threads hand actions to the main thread and wait for the outcome. A holder goes
 * through AddTask into a queue under gMutex; onUpdate takes it out, runs it and wakes those who
 * wait on it. The lists of workers and gIsInAction have no lock, as they belong to the main
 * thread. A stop keeps a fixed order: ask the workers, abort the queue, then join.
 */
#include "base/helpers/QMThreadUtil.h"

#include <atomic>
#include <deque>
#include <future>
#include <utility>
#include <vector>

#include "engine/core/Log.h"

namespace game::QMThreadUtil {
namespace {

using Holder = std::shared_ptr<MainThreadTaskHolder>;

std::mutex gMutex;  // guards the next two
std::deque<Holder> gTasks;
bool gIsTaking = false;

struct Worker {
    std::shared_ptr<std::atomic<bool>> isDone;
    std::jthread thread;
};
std::vector<Worker> gWorkers, gStopping;
bool gIsInAction = false;
thread_local std::stop_token tOwnToken;

size_t countTasks() {
    std::lock_guard lock(gMutex);
    return gTasks.size();
}

Holder takeTask() {
    std::lock_guard lock(gMutex);
    if (gTasks.empty()) return nullptr;
    Holder first = std::move(gTasks.front());
    gTasks.pop_front();
    return first;
}

void setTaking(bool isTaking) {
    std::lock_guard lock(gMutex);
    gIsTaking = isTaking;
}

}  // namespace

// --- holders ---

void MainThreadTaskHolder::Exec() {
    std::unique_lock lock(mMutex);
    // Marking the start under the lock makes the action run at most once and turns a later Abort
    // away. The lock is then let go, so that IsDone and timed waits still answer while the action
    // runs.
    if (mIsDone || std::exchange(hasStarted, true)) return;
    lock.unlock();
    std::exception_ptr error;
    try {
        action();
    } catch (...) {
        error = std::current_exception();
    }
    lock.lock();
    mError = std::move(error);
    mIsDone = true;
    mDone.notify_all();
}

void MainThreadTaskHolder::Abort() {
    std::lock_guard lock(mMutex);
    if (hasStarted || std::exchange(mIsDone, true)) return;
    mError = std::make_exception_ptr(std::future_error(std::future_errc::broken_promise));
    mDone.notify_all();
}

bool MainThreadTaskHolder::IsDone() const {
    std::lock_guard lock(mMutex);
    return mIsDone;
}

void MainThreadTaskHolder::Wait() const {
    std::unique_lock lock(mMutex);
    mDone.wait(lock, [this] { return mIsDone; });
}

bool MainThreadTaskHolder::WaitForSeconds(float seconds) const {
    std::unique_lock lock(mMutex);
    return mDone.wait_for(lock, std::chrono::duration<double>(seconds), [this] { return mIsDone; });
}

void MainThreadTaskHolder::Dispose() {
    Abort();
    Wait();
}

void MainThreadTaskHolder::Result() const {
    Wait();
    if (mError) std::rethrow_exception(mError);
}

// --- the pump ---

QMThreadPumpBehaviour& QMThreadPumpBehaviour::Instance() {
    engine::Engine& engine = engine::Engine::get();
    auto* pump = engine.find<QMThreadPumpBehaviour>();
    return pump ? *pump : engine.add<QMThreadPumpBehaviour>();
}

QMThreadPumpBehaviour::QMThreadPumpBehaviour() {
    setTaking(true);
}

QMThreadPumpBehaviour::~QMThreadPumpBehaviour() {
    // Closing the queue comes first, else a task added after AllStop has emptied it would leave
    // its worker waiting for good.
    setTaking(false);
    QMThread::AllStop();
}

void QMThreadPumpBehaviour::AddTask(Holder holder) {
    std::lock_guard lock(gMutex);
    // AllStop asks for the stop before it empties the queue under this same lock, so a stopped
    // worker's task is either there to be aborted or refused here.
    if (gIsTaking && !tOwnToken.stop_requested()) {
        gTasks.push_back(std::move(holder));
    } else {
        holder->Abort();
    }
}

void QMThreadPumpBehaviour::onUpdate(const engine::Tick&) {
    // One by one, so that a stop meanwhile finds the rest; those added meanwhile wait a frame.
    for (size_t left = countTasks(); left > 0; --left) {
        Holder holder = takeTask();
        if (!holder) break;
        // Counted before the run: a use count of 1 means that nobody else holds the task to ask
        // for its result, so an error has to be logged here.
        bool isUnheard = holder.use_count() == 1 && !holder->IsDone();
        gIsInAction = true;
        holder->Exec();
        gIsInAction = false;
        // Joins what AllStop set aside during the action. Exec has woken the waiters by now, so a
        // worker that waited for this action can end.
        gStopping.clear();
        try {
            if (isUnheard) holder->Result();
        } catch (...) {
            engine::logCaught("what a worker wanted done");
        }
    }
}

// --- workers ---

std::optional<QMThread> QMThread::CreateThread(Action action) {
    if (!engine::Engine::get().find<QMThreadPumpBehaviour>()) return std::nullopt;
    try {
        QMThread thread(std::move(action));
        thread.start();
        return thread;
    } catch (const std::system_error&) {
        engine::logCaught("starting a worker");
        return std::nullopt;
    }
}

void QMThread::start() const {
    // Erasing a worker joins its thread. As isDone is set in the last step of its work, that takes
    // hardly any time.
    std::erase_if(gWorkers, [](const Worker& worker) { return worker.isDone->load(); });
    auto isDone = std::make_shared<std::atomic<bool>>(false);
    auto work = [isDone, action = thaction](std::stop_token token) {
        ToDo(action, std::move(token));
        *isDone = true;
    };
    gWorkers.push_back({isDone, std::jthread(std::move(work))});
}

void QMThread::ToDo(const Action& action, std::stop_token token) {
    tOwnToken = token;
    try {
        action(std::move(token));
    } catch (...) {
        engine::logCaught("a worker");
    }
}

void QMThread::AllStop() {
    for (Worker& worker : std::exchange(gWorkers, {})) {
        worker.thread.request_stop();
        gStopping.push_back(std::move(worker));
    }
    while (Holder holder = takeTask()) holder->Abort();
    // A worker may be waiting for the action now running; joining it from inside that action would
    // block both for good.
    if (!gIsInAction) gStopping.clear();
}

}  // namespace game::QMThreadUtil
