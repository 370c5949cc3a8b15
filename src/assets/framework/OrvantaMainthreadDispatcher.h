#pragma once

#include <mutex>
#include <vector>

#include "base/Game.h"

namespace game {

// Runs the framework's routines on the main thread, whatever scene is there.
class OrvantaMainthreadDispatcher : public Component {
public:
    // From any thread. It starts in the next frame, those before it first.
    void Commit(Routine<> routine);
    void onUpdate(const Tick&) override;

private:
    std::mutex lockObj;
    std::vector<Routine<>> tasks;
};

}  // namespace game
