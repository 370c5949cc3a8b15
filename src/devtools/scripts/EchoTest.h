#pragma once

#include "base/Game.h"

namespace game {

// Talks to an echo service for as long as that answers, and writes what comes back to the log.
class EchoTest : public Component {
public:
    void onStart() override { start(life(), run()); }

private:
    static Routine<> run();
};

}  // namespace game
