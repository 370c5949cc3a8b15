/*
 * Collects routines under a lock and starts them at the next update, bound to the component's
 * life. A text from the system is split into key and value and goes to the handler of that key.
 * Destroying clears the handlers and the object that the routines live on.
 */
#include "assets/framework/OrvantaMainthreadDispatcher.h"

namespace game {
namespace {

Routine<> CombineTasks(std::vector<Routine<>> routines) {
    for (Routine<>& routine : routines) co_await std::move(routine);
}

}  // namespace

void OrvantaMainthreadDispatcher::Commit(Routine<> routine) {
    std::lock_guard lock(lockObj);
    tasks.push_back(std::move(routine));
}

void OrvantaMainthreadDispatcher::Commit(std::vector<Routine<>> routines) {
    Commit(CombineTasks(std::move(routines)));
}

void OrvantaMainthreadDispatcher::Destroy() {
    nativeObserver.clear();
    object().destroy();
}

void OrvantaMainthreadDispatcher::AddNativeObserver(const std::string& key, Handler handler) {
    nativeObserver[key] = std::move(handler);
}

void OrvantaMainthreadDispatcher::OnNativeEvent(const std::string& param) {
    size_t colon = param.find(':');
    if (colon == param.npos) return;
    auto found = nativeObserver.find(param.substr(0, colon));
    if (found == nativeObserver.end()) return;
    Handler handler = found->second;  // it may put another in its place
    if (handler) handler(param.substr(colon + 1));
}

void OrvantaMainthreadDispatcher::onUpdate(const Tick&) {
    std::vector<Routine<>> due;
    {
        std::lock_guard lock(lockObj);
        // Swapped out so that the lock is free while routines start: one that commits another
        // would block on it otherwise.
        due.swap(tasks);
    }
    for (Routine<>& routine : due) {
        // A routine started just before may have destroyed the object.
        if (!object().isDestroyed()) start(life(), std::move(routine));
    }
}

}  // namespace game
