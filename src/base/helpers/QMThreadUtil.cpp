#include "base/helpers/QMThreadUtil.h"

#include <atomic>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/core/Log.h"

namespace game::QMThreadUtil {
namespace {

using Actions = std::vector<std::function<void()>>;

std::mutex gMutex;  // guards the next two
Actions gActions;
bool gIsTaking = false;

struct Worker {
    std::shared_ptr<std::atomic<bool>> isDone;
    std::jthread thread;
};
std::vector<Worker> gWorkers;

void setTaking(bool isTaking) {
    Actions dropped;  // outside the lock, for those who wait for them wake up
    std::lock_guard lock(gMutex);
    gIsTaking = isTaking;
    if (!isTaking) dropped.swap(gActions);
}

}  // namespace

QMThreadPumpBehaviour::QMThreadPumpBehaviour() {
    setTaking(true);
}

QMThreadPumpBehaviour::~QMThreadPumpBehaviour() {
    QMThread::AllStop();
    setTaking(false);
}

void QMThreadPumpBehaviour::AddTask(std::function<void()> action) {
    std::lock_guard lock(gMutex);
    if (gIsTaking) gActions.push_back(std::move(action));
}

void QMThreadPumpBehaviour::onUpdate(const engine::Tick&) {
    Actions actions;
    {
        std::lock_guard lock(gMutex);
        actions.swap(gActions);
    }
    for (const auto& action : actions) {
        try {
            action();
        } catch (const std::exception& e) {
            engine::logError("what a worker wanted done failed: ", e.what());
        }
    }
}

void QMThread::CreateThread(std::function<void(std::stop_token)> action) {
    engine::Engine& engine = engine::Engine::get();
    if (!engine.find<QMThreadPumpBehaviour>()) engine.add<QMThreadPumpBehaviour>();
    std::erase_if(gWorkers, [](const Worker& worker) { return worker.isDone->load(); });

    auto isDone = std::make_shared<std::atomic<bool>>(false);
    auto work = [isDone, action = std::move(action)](std::stop_token token) {
        try {
            action(token);
        } catch (const std::exception& e) {
            engine::logError("a worker failed: ", e.what());
        }
        *isDone = true;
    };
    gWorkers.push_back({isDone, std::jthread(std::move(work))});
}

void QMThread::AllStop() {
    for (Worker& worker : gWorkers) worker.thread.request_stop();
    setTaking(false);
    gWorkers.clear();
    setTaking(true);
}

}  // namespace game::QMThreadUtil
