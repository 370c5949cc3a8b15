#include "assets/framework/OrvantaMainthreadDispatcher.h"

namespace game {

void OrvantaMainthreadDispatcher::Commit(Routine<> routine) {
    std::lock_guard lock(lockObj);
    tasks.push_back(std::move(routine));
}

void OrvantaMainthreadDispatcher::onUpdate(const Tick&) {
    std::vector<Routine<>> due;
    {
        std::lock_guard lock(lockObj);
        due.swap(tasks);
    }
    for (Routine<>& routine : due) start(life(), std::move(routine));
}

}  // namespace game
