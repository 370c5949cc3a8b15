#pragma once

#include <string>

#include "engine/core/Routine.h"
#include "engine/core/Signal.h"

namespace engine {

// Brings the messages that the game's makers send to its players' devices.
class PushMessaging {
public:
    virtual ~PushMessaging() = default;

    virtual Routine<bool> start() = 0;  // false: this device can't
    virtual void subscribe(const std::string& topic) = 0;

    // What addresses this very device; a new one may come at any time.
    Signal<const std::string&> tokenReceived;
};

}  // namespace engine
