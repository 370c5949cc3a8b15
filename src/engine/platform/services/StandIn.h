#pragma once

#include <string>
#include <utility>

#include "engine/core/Routine.h"
#include "engine/platform/services/Outcome.h"

namespace engine {

// What stands in for a phone's service on the desktop. It works, and answers as it is told to.
class StandIn {
public:
    Outcome next = Outcome::Done;  // how the next request ends; those after it are Done again
    double delay = 0;              // seconds of the player's time until each answer

protected:
    Routine<Outcome> answer() {
        Outcome outcome = std::exchange(next, Outcome::Done);
        co_await unscaledSeconds(delay);
        co_return outcome;
    }
};

// 32 hexadecimal digits that nobody can guess.
std::string randomToken();

}  // namespace engine
